import { refuseUnless, type Family } from '../../family.ts'
import { receiverIn, shoppingOf } from '../../records/addresses.ts'
import { orders, soldOrder } from '../../records/orders.ts'
import { updateOrder } from '../../records/refunds.ts'

export default {
  /** Lets the seller change the delivery address of an order that still has to be paid or sent. */
  upUserShopping({ input, userId }): void {
    const order = updateOrder(soldOrder(input.text('orderId'), userId))
    refuseUnless(order.status === 10 || order.status === 20, '该订单不能修改地址')
    orders.put({ ...order, shopping: shoppingOf(receiverIn(input)) })
  },
} satisfies Family
