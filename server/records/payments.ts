import { newGuid, table } from '../tables.ts'

/** The data that the app needs to open the payment provider's sheet. */
export interface Bill {
  subject: string
  /** In yuan. */
  amount: number
  notifyUrl: string
}

/** A payment that the buyer hasn't made yet. It is confirmed by a call of `notifyUrl`, which contains the secret. */
interface Payment {
  /** The ids of the orders, separated by spaces. */
  orderIds: string
  secret: string
  payplatForm: number
}

const payments = table<Payment>('payment', (payment) => payment.orderIds)

/** Returns the secret for the payment of these orders. If the payment sheet is opened again, the secret stays the same. */
export function awaitPayment(ids: readonly string[], payplatForm: number): string {
  const orderIds = ids.join(' ')
  return payments.put({ orderIds, payplatForm, secret: payments.get(orderIds)?.secret ?? newGuid() }).secret
}

/** Returns the payment with this secret. Deletes the payment, because a secret can only be used once. */
export function takePayment(secret: string): { ids: string[]; payplatForm: number } | undefined {
  const payment = payments.all().find((each) => each.secret === secret)
  if (!payment) return
  payments.remove(payment.orderIds)
  return { ids: payment.orderIds.split(' '), payplatForm: payment.payplatForm }
}
