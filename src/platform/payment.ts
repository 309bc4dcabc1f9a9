import { callService } from './standIn'

/** The payment sheets of Alipay and WeChat. Settles when the user has paid; the provider tells the operator's server. */
const names = { alipay: '支付宝', wxpay: '微信' }

export interface Payment {
  provider: keyof typeof names
  /** What the operator's server got from the provider, handed on unread. */
  orderInfo: unknown
}

export function pay({ provider }: Payment): Promise<void> {
  return callService({ title: `${names[provider]}支付`, text: '演示支付，不会产生真实扣款', confirmText: '确认支付' })
}
