import { newGuid, table } from '../tables.ts'

/** The data for a provider's payment sheet. */
export interface Bill {
  subject: string
  /** In yuan. */
  amount: number
  notifyUrl: string
}

/** A payment that a provider was asked to collect. The provider confirms it with a secret that nobody else knows. */
interface Payment {
  /** The ids of the orders, separated by spaces. */
  orderIds: string
  secret: string
  payplatForm: number
}

const payments = table<Payment>('payment', (payment) => payment.orderIds)

/** Returns the secret for a payment. It stays the same if the payment sheet is opened again for these orders. */
export function awaitPayment(ids: readonly string[], payplatForm: number): string {
  const orderIds = ids.join(' ')
  return payments.put({ orderIds, payplatForm, secret: payments.get(orderIds)?.secret ?? newGuid() }).secret
}

/** Returns the payment with this secret, which can't be used again. */
export function takePayment(secret: string): { ids: string[]; payplatForm: number } | undefined {
  const payment = payments.all().find((each) => each.secret === secret)
  if (!payment) return
  payments.remove(payment.orderIds)
  return { ids: payment.orderIds.split(' '), payplatForm: payment.payplatForm }
}
