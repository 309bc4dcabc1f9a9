import type { Order as OrderInfo } from '../../../src/api/order.ts'
import type { OrderRefund } from '../../../src/api/refund.ts'
import { page, refuseUnless, type Call, type Family } from '../../family.ts'
import { notePayment } from '../../records/checkout.ts'
import { linesOf, orderInfoOf, orderLines, orders, ordersAt, soldOrder } from '../../records/orders.ts'
import { approve, askedRefund, isGivenUp, keepRefund, payBack, refundInfoOf, refundOf, refundsAt, updateOrder, type Refund, type RefundState } from '../../records/refunds.ts'
import { shopBy } from '../../records/shops.ts'
import { now } from '../../times.ts'

const [longestRemark, longestReason] = [100, 200]
const withoutCarrier = '无需物流'

/** Handles the requests of sellers about the orders and refunds of their shops. */
export default {
  /** Returns the orders of the seller's shop, the latest first. The status -1 means all orders. */
  list({ input, userId }): OrderInfo[] {
    const [status, words] = [input.number('status', -1), input.text('keyWords').trim()]
    const found = ordersAt(shopBy(userId)?.id ?? '').map(updateOrder).filter((order) => [-1, order.status].includes(status) && order.orderNo.includes(words))
    return page(found.reverse(), input).map(orderInfoOf)
  },
  detail: ({ input, userId }): OrderInfo => orderInfoOf(updateOrder(soldOrder(input.text('id'), userId))),

  upRemark({ input, userId }): void {
    const remark = input.text('remark')
    refuseUnless([...remark].length <= longestRemark, `备注最多${longestRemark}个字`)
    orders.put({ ...soldOrder(input.text('orderId'), userId), remark })
  },
  /** Marks an order as paid. The seller does this if the buyer has paid outside the app. */
  offlinePay({ input, userId }): void {
    const order = soldOrder(input.text('id'), userId)
    refuseUnless(order.status === 10, '订单已付款或已取消')
    notePayment(order)
  },
  /** Marks some goods of an order as sent. If no more goods have to be sent after this, the order itself counts as sent. */
  send({ input, userId }): void {
    const order = updateOrder(soldOrder(input.text('orderId'), userId))
    const parcel = { logistics: input.text('logistics').trim(), logisticsNum: input.text('logisticsNum').trim() }
    const lines = linesOf(order.id).filter((line) => !isGivenUp(line))
    const packed = lines.filter(({ id }) => input.texts('orderItem').includes(id))
    refuseUnless(order.status === 20, order.status === 40 ? '该订单已发货' : '该订单不能发货')
    refuseUnless(lines.length, '商品都已同意退款，不用再发货')
    refuseUnless(parcel.logistics, '请选择物流公司')
    refuseUnless(parcel.logisticsNum || parcel.logistics === withoutCarrier, '请输入物流单号')
    refuseUnless(packed.length, '请选择要发货的商品')
    refuseUnless(packed.every((line) => refundOf(line)?.refundSts !== '0'), '买家申请了退款，请先处理再发货')
    for (const line of packed) orderLines.put({ ...line, ...parcel })
    updateOrder(orders.put({ ...order, ...parcel, sendDate: now() }))
  },

  /** Returns the refund requests of the seller's shop in one list, the latest first. The state "-1" means all requests. */
  refundList({ input, userId }): OrderRefund[] {
    const [state, words] = [input.text('refundSts', '-1'), input.text('keyword').trim()]
    const found = refundsAt(shopBy(userId)?.id ?? '').filter(({ refundSts }) => ['-1', refundSts].includes(state)).map(refundInfoOf)
    return found.filter(({ orderNo, refundNo }) => orderNo.includes(words) || refundNo.includes(words)).reverse()
  },
  refundDetail: ({ input, userId }): OrderRefund => refundInfoOf(askedRefund(input.text('id'), userId)),

  agreeRefund: (call): void => approve(refundIn(call, '0'), '同意了申请'),
  refuseRefund(call): void {
    const [refund, refuseReason] = [refundIn(call, '0', '6'), call.input.text('remark')]
    refuseUnless(refuseReason, '请填写拒绝理由')
    refuseUnless([...refuseReason].length <= longestReason, `拒绝理由最多${longestReason}个字`)
    keepRefund({ ...refund, refundSts: '2', refuseReason }, '商家', `拒绝了申请：${refuseReason}`)
  },
  /** Notes that the returned goods have arrived at the seller. */
  confirmReceipt: (call): void => void keepRefund({ ...refundIn(call, '6'), refundSts: '7' }, '商家', '已收到退回的商品'),
  refundUser: (call): void => payBack(refundIn(call, '7'), '已转账，维权结束'),
} satisfies Family

/** Returns a refund request. Throws a `Refusal` if it isn't in one of the given states. */
function refundIn({ input, userId }: Call, ...states: RefundState[]): Readonly<Refund> {
  const refund = askedRefund(input.text('id'), userId)
  refuseUnless(states.includes(refund.refundSts), '该申请的状态已变化，请返回查看')
  return refund
}
