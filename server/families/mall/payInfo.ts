import { refuse, refuseUnless, type Family } from '../../family.ts'
import { notePayment } from '../../records/checkout.ts'
import { linesOf, orders, ordersMadeWith } from '../../records/orders.ts'
import { awaitPayment, takePayment, type Bill } from '../../records/payments.ts'

export default {
  /** Starts a payment. `orderId` is the id of one order, or the common id of several orders that were placed together. */
  pay({ input, userId, host }): Bill {
    const id = input.text('orderId')
    const named = orders.get(id)
    const unpaid = (named ? [named] : ordersMadeWith(id)).filter((order) => order.userId === userId && order.status === 10)
    refuseUnless(unpaid.length, '没有需要付款的订单')

    const lines = unpaid.flatMap((order) => linesOf(order.id))
    const count = lines.reduce((sum, { quantity }) => sum + quantity, 0)
    const secret = awaitPayment(unpaid.map((order) => order.id), input.number('payplatForm') || 1)
    return {
      subject: `${lines[0]?.productName}${count > 1 ? `等${count}件商品` : ''}`,
      amount: unpaid.reduce((sum, { payment }) => sum + payment, 0) / 100,
      notifyUrl: `${host}/api/mall/payInfo/notify?secret=${secret}`,
    }
  },

  /**
   * Marks orders as paid. The payment sheet sends this request when the user has paid. If one of the orders was paid or cancelled meanwhile,
   * changes no order.
   */
  notify({ input }): 'success' {
    const { ids, payplatForm } = takePayment(input.text('secret')) ?? refuse('该付款已失效')
    for (const id of ids) {
      const order = orders.get(id)
      refuseUnless(order?.status === 10, '订单已付款或已取消')
      notePayment(order, payplatForm)
    }
    return 'success'
  },
} satisfies Family
