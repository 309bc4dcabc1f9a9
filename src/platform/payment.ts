import { request } from './http'
import { callService, failed } from './standIn'

/**
 * The payment sheets of Alipay and WeChat. Before one settles, the provider has told the operator's server of the payment;
 * it rejects when nothing was paid.
 */
const names = { alipay: '支付宝', wxpay: '微信' }

export interface Payment {
  provider: keyof typeof names
  /** What the operator's server got from the provider, handed on unread. */
  orderInfo: unknown
}

export async function pay({ provider, orderInfo }: Payment): Promise<void> {
  const { subject = '', amount, notifyurl } = billOf(orderInfo)
  if (!Number(amount) || !notifyurl) throw failed()
  await callService({ title: `${names[provider]}支付`, figure: `¥${Number(amount).toFixed(2)}`, text: `${subject}（演示，不会真的扣款）`, confirmText: '确认支付' })
  const { statusCode } = await request({ url: notifyurl })
  if (statusCode !== 200) throw failed()
}

/** WeChat's names come in small letters. */
function billOf(orderInfo: unknown): Partial<Record<string, string>> {
  return Object.fromEntries(Object.entries(Object(orderInfo) as object).map(([name, value]) => [name.toLowerCase(), String(value)]))
}
