import { newGuid, table } from '../tables.ts'

/** What a provider's sheet gets. */
export interface Bill {
  subject: string
  /** In yuan. */
  amount: number
  notifyUrl: string
}

/** What the provider was asked to collect. It tells of the payment by a secret that nobody else could guess. */
interface Payment {
  /** The ids of the orders, joined by blanks. */
  orderIds: string
  secret: string
  payplatForm: number
}

const payments = table<Payment>('payment', (payment) => payment.orderIds)

/** Gives the secret, the same for every sheet that is opened for these orders. */
export function awaitPayment(ids: readonly string[], payplatForm: number): string {
  const orderIds = ids.join(' ')
  return payments.put({ orderIds, payplatForm, secret: payments.get(orderIds)?.secret ?? newGuid() }).secret
}

/** Uses a secret up. */
export function takePayment(secret: string): { ids: string[]; payplatForm: number } | undefined {
  const payment = payments.all().find((each) => each.secret === secret)
  if (!payment) return
  payments.remove(payment.orderIds)
  return { ids: payment.orderIds.split(' '), payplatForm: payment.payplatForm }
}
