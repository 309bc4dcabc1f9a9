import { MALL_BASE_URL } from '@/config'
import { stillHere } from '@/platform/layers'
import { hideLoading, showLoading } from '@/platform/notices'
import { pay, type Payment } from '@/platform/payment'
import { cancelled } from '@/platform/standIn'
import { defaultAfter, defaultBefore, request } from '@/utils/ajax'
import { locked } from '@/utils/locked'
import { changing } from './changing'

export interface PayMode {
  name: string
  provider: Payment['provider']
  /** The number of the provider, as stored in the `payplatForm` of an order. */
  key: number
}

/** The payment methods for orders, by their `key`. */
export const payModes: Record<number, PayMode> = { 1: { name: '支付宝', provider: 'alipay', key: 1 } }

/**
 * Pays one order, or several orders if `orderId` is their `orderMergedId`. Resolves once the user has paid in the provider's payment sheet.
 */
export async function payment(orderId: string, platform: number): Promise<void> {
  const isHere = stillHere()
  const work = async () => {
    const orderInfo = await fetchOrderInfo(`${MALL_BASE_URL}/payInfo/pay`, { orderId, payplatForm: platform })
    if (!isHere()) throw cancelled()
    await requestPayment({ orderInfo, provider: payModes[platform]?.provider ?? 'alipay' })
  }
  await changing('order', work, { isByHand: true })
}

/** Loads the data for the provider's payment sheet. */
export const fetchOrderInfo = locked(async (url: string, query: object): Promise<unknown> => {
  showLoading('加载中...')
  try {
    const signed = defaultBefore({ url, data: { ...query, payplatType: 1 }, method: 'GET' })
    const reply = await request(signed)
    // Normally, the response is only the data for the payment sheet, without a `retCode`.
    if ('retCode' in Object(reply.data)) return defaultAfter(reply, signed)
    if (reply.statusCode !== 200) throw new Error('支付失败')
    return reply.data
  } finally {
    hideLoading()
  }
})

export const requestPayment = (options: Payment): Promise<void> => pay(options)

/** Converts the field names of a record to lower case. Used for the payment data of WeChat. */
export const lowerKeys = (record: object) => Object.fromEntries(Object.entries(record).map(([name, value]) => [name.toLowerCase(), value]))
