import type { CreateOrderReply, Order as OrderInfo } from '../../../src/api/order.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { ownAddress } from '../../records/addresses.ts'
import { placeOrders } from '../../records/checkout.ts'
import { takeStock } from '../../records/goods.ts'
import { linesOf, orderInfoOf, orders, ordersOf, ownOrder, type Order } from '../../records/orders.ts'
import { completeOrder, updateOrder } from '../../records/refunds.ts'

export default {
  createOrder({ input, userId }): CreateOrderReply {
    const wishes = input.records('productList').map((line) => ({
      productId: line.text('productId'), productSkuId: line.text('productSkuId'),
      quantity: line.number('quantity'), remark: line.text('remark'),
    }))
    const made = placeOrders(ownAddress(input.text('shoppingId'), userId), wishes)
    const money = made.reduce((sum, { payment }) => sum + payment, 0) / 100
    const [first] = made
    return made.length === 1 ? { orderId: first?.id, orderNo: first?.orderNo, money } : { orderMergedId: first?.mergedId, money }
  },

  /** Returns the buyer's orders, the latest first. The status -1 means all orders. */
  userList({ input, userId }): OrderInfo[] {
    const status = input.number('status', -1)
    return page(ordersOf(userId).map(updateOrder).filter((order) => [-1, order.status].includes(status)).reverse(), input).map(forBuyer)
  },
  detail: ({ input, userId }): OrderInfo => forBuyer(updateOrder(ownOrder(input.text('orderId'), userId))),

  /** If a response was lost, the buyer may try again. So `cancel` accepts a cancelled order, and `receipt` an order that has already ended. */
  cancel({ input, userId }): void {
    const order = ownOrder(input.text('orderId'), userId)
    if (order.status === 0) return
    refuseUnless(order.status === 10, '订单已付款，不能取消')
    for (const { productId, productSkuId, quantity } of linesOf(order.id)) takeStock(productId, productSkuId, -quantity)
    orders.put({ ...order, status: 0 })
  },
  receipt({ input, userId }): void {
    const order = updateOrder(ownOrder(input.text('orderId'), userId))
    if (order.status >= 50) return
    refuseUnless(order.status === 20 || order.status === 40, '该订单不能确认收货')
    completeOrder(order)
  },
} satisfies Family

/** Converts an order for its buyer, without the seller's private remark. */
function forBuyer(order: Readonly<Order>): OrderInfo {
  return { ...orderInfoOf(order), remark: '' }
}
