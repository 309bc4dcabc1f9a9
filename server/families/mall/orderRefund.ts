import type { OrderRefund } from '../../../src/api/refund.ts'
import { page, refuseUnless, type Family, type Input } from '../../family.ts'
import { numberAt } from '../../records/checkout.ts'
import { orderLines, ownLine } from '../../records/orders.ts'
import { keepRefund, ownRefund, refundInfoOf, refundOf, refunds, refundsOf, updateOrder, type Refund } from '../../records/refunds.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'

const mostPhotos = 3
const kinds: Partial<Record<number, string>> = { 1: '仅退款', 2: '退货退款' }

export default {
  /** Requests a refund for a whole line of an order. If the seller has refused the request, the buyer can send it again. */
  add({ input, userId }): void {
    const line = ownLine(input.text('orderItemId'), userId)
    const order = updateOrder({ id: line.orderId })
    refuseUnless([20, 40, 50].includes(order.status), '该订单不能申请售后')
    const former = refundOf(line)
    const told = { ...toldOf(input), userId, orderItemId: line.id, refundSts: '0' } as const
    // The buyer may send the same request again after a lost response.
    if (former && madeBefore([former], told, Infinity)) return
    refuseUnless(!former || former.refundSts === '2', '该商品已申请过售后')

    const begun = former ?? { id: newId(), refundNo: `T${numberAt(now(), refunds.all().length)}`, createDate: now() }
    const refund: Refund = { ...begun, ...told, shopId: order.shopId, refundAmount: line.price * line.quantity, refuseReason: '' }
    keepRefund(refund, '买家', `${former ? '重新申请' : '申请'}${kinds[told.applyType]}：${told.buyerMsg}。${told.buyerRemark}`)
    orderLines.put({ ...line, refundId: refund.id })
  },

  /** Returns the buyer's refund requests, the latest first. */
  myList: ({ input, userId }): OrderRefund[] => page(refundsOf(userId).reverse(), input).map(refundInfoOf),
  detail: ({ input, userId }): OrderRefund => refundInfoOf(ownRefund(input.text('id'), userId)),

  userAddLogistics({ input, userId }): void {
    const refund = ownRefund(input.text('id'), userId)
    const [logistics, logisticsNum] = [input.text('logistics').trim(), input.text('logisticsNum').trim()]
    const isAwaited = refund.refundSts === '5'
    if (!isAwaited && refund.logistics === logistics && refund.logisticsNum === logisticsNum) return
    refuseUnless(isAwaited, '该申请不需要退货')
    refuseUnless(logistics, '请填写物流名称')
    refuseUnless(logisticsNum, '请填写物流单号')
    keepRefund({ ...refund, refundSts: '6', logistics, logisticsNum }, '买家', `已寄回商品，${logistics}：${logisticsNum}`)
  },

  /** Withdraws a refund request. Afterwards the buyer can make a new request for the same goods. */
  cancel({ input, userId }): void {
    const refund = ownRefund(input.text('id'), userId)
    refuseUnless(refund.refundSts === '0' || refund.refundSts === '2', '该申请不能撤销')
    keepRefund({ ...refund, refundSts: '9' }, '买家', '撤销了售后申请')
    orderLines.put({ ...ownLine(refund.orderItemId, userId), refundId: undefined })
  },
} satisfies Family

/** Reads and checks the form of a refund request. */
function toldOf(input: Input): Pick<Refund, 'applyType' | 'buyerMsg' | 'buyerRemark' | 'photos'> {
  const told = { applyType: input.number('applyType'), buyerMsg: input.text('buyerMsg'), buyerRemark: input.text('buyerRemark'), photos: input.records('photoFiles').map((photo) => photo.text('mediaUrl')) }
  refuseUnless(kinds[told.applyType], '请选择服务类型')
  refuseUnless(told.buyerMsg, '请选择退款原因')
  refuseUnless(told.buyerRemark, '请输入补充描述')
  refuseUnless(told.photos.length <= mostPhotos, `最多${mostPhotos}张凭证`)
  return told
}
