import { MALL_BASE_URL } from '@/config'
import { hideLoading, showLoading } from '@/platform/notices'
import { pay, type Payment } from '@/platform/payment'
import { defaultBefore, request } from '@/utils/ajax'
import { locked } from '@/utils/locked'

export interface PayMode {
  name: string
  provider: Payment['provider']
  /** The provider's number in orders. */
  key: number
}

/** What buyers may pay with. */
export const payModes: Record<number, PayMode> = { 1: { name: '支付宝', provider: 'alipay', key: 1 } }

/** Pays an order, or several that were made together, by their common id. Settles with the provider's sheet. */
export async function payment(orderId: string, platform: number): Promise<void> {
  const orderInfo = await fetchOrderInfo(orderId, platform)
  await requestPayment({ orderInfo, provider: payModes[platform]?.provider ?? 'alipay' })
}

const fetchOrderInfo = locked(async (orderId: string, payplatForm: number) => {
  showLoading('加载中...')
  try {
    const query = { orderId, payplatForm, payplatType: 1 }
    const { data, statusCode } = await request(defaultBefore({ url: `${MALL_BASE_URL}/payInfo/pay`, data: query, method: 'GET' }))
    if (statusCode !== 200) throw new Error('支付失败')
    return data
  } finally {
    hideLoading()
  }
})

export const requestPayment = (options: Payment): Promise<void> => pay(options)

/** WeChat's sheet takes its order info with names in small letters. */
export const lowerKeys = (record: object) => Object.fromEntries(Object.entries(record).map(([name, value]) => [name.toLowerCase(), value]))
