import { request } from './http'
import { callService, failed } from './standIn'

const names = { alipay: '支付宝', wxpay: '微信' }

export interface Payment {
  provider: keyof typeof names
  /** The order data that the operator's server has received from the payment service. */
  orderInfo: unknown
}

/** Opens the payment sheet. Resolves when the payment service has confirmed the payment to the operator's server. Otherwise rejects. */
export async function pay({ provider, orderInfo }: Payment): Promise<void> {
  const { subject = '', amount, notifyurl } = billOf(orderInfo)
  if (!Number(amount) || !notifyurl) throw failed()
  await callService({ title: `${names[provider]}支付`, figure: `¥${Number(amount).toFixed(2)}`, text: `${subject}（演示，不会真的扣款）`, confirmText: '确认支付' })
  const { statusCode } = await request({ url: notifyurl })
  if (statusCode !== 200) throw failed()
}

/** Returns the fields of an order. Their names are converted to lower case, because their spelling depends on the payment service. */
function billOf(orderInfo: unknown): Partial<Record<string, string>> {
  return Object.fromEntries(Object.entries(Object(orderInfo) as object).map(([name, value]) => [name.toLowerCase(), String(value)]))
}
