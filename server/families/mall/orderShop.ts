import type { Order as OrderInfo } from '../../../src/api/order.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { notePayment } from '../../records/checkout.ts'
import { linesOf, orderInfoOf, orderLines, orders, ordersAt, soldOrder } from '../../records/orders.ts'
import { shopBy } from '../../records/shops.ts'
import { now } from '../../times.ts'

const longestRemark = 100
const withoutCarrier = '无需物流'

/** What the seller does with the orders of their shop, and with what its buyers want back. */
export default {
  /** The latest first; -1 stands for every state. */
  list({ input, userId }): OrderInfo[] {
    const [status, words] = [input.number('status', -1), input.text('keyWords').trim()]
    const found = ordersAt(shopBy(userId)?.id ?? '').filter((order) => [-1, order.status].includes(status) && order.orderNo.includes(words))
    return page(found.reverse(), input).map(orderInfoOf)
  },
  detail: ({ input, userId }): OrderInfo => orderInfoOf(soldOrder(input.text('id'), userId)),

  upRemark({ input, userId }): void {
    const remark = input.text('remark')
    refuseUnless([...remark].length <= longestRemark, `备注最多${longestRemark}个字`)
    orders.put({ ...soldOrder(input.text('orderId'), userId), remark })
  },
  /** The buyer has paid in another way than the app knows. */
  offlinePay({ input, userId }): void {
    const order = soldOrder(input.text('id'), userId)
    refuseUnless(order.status === 10, '订单已付款或已取消')
    notePayment(order)
  },
  /** It is on its way once all of its goods are. */
  send({ input, userId }): void {
    const order = soldOrder(input.text('orderId'), userId)
    const parcel = { logistics: input.text('logistics').trim(), logisticsNum: input.text('logisticsNum').trim() }
    const packed = linesOf(order.id).filter(({ id }) => input.texts('orderItem').includes(id))
    refuseUnless(order.status === 20, order.status === 40 ? '该订单已发货' : '该订单不能发货')
    refuseUnless(parcel.logistics, '请选择物流公司')
    refuseUnless(parcel.logisticsNum || parcel.logistics === withoutCarrier, '请输入物流单号')
    refuseUnless(packed.length, '请选择要发货的商品')
    for (const line of packed) orderLines.put({ ...line, ...parcel })
    if (linesOf(order.id).every(({ logistics }) => logistics)) orders.put({ ...order, ...parcel, status: 40, sendDate: now() })
  },
} satisfies Family
