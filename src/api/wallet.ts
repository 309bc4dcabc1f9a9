import { BASE_URL } from '@/config'
import { stillHere } from '@/platform/layers'
import { cancelled } from '@/platform/standIn'
import { change, post, rows } from './mainAjax'
import { fetchOrderInfo, lowerKeys, requestPayment, type PayMode } from './pay'
import type { Paging } from './records'

export interface UserWallet {
  /** The balance in yuan. */
  catMoney: number
}

/** A payout from the wallet. */
export interface UserExtractLog {
  id: string
  title: string
  createDate: string
  /** In yuan, always positive. */
  money: number
}

/** A change of the wallet's balance. `sort` is 0 if money was added, 1 if money was taken out. */
export interface UserIncomeLog extends UserExtractLog {
  sort: 0 | 1
}

export const billTypes = { 1: '系统', 2: '转账', 3: '红包', 4: '退货', 5: '退款', 6: '充值', 7: '送礼' } as const

/** The payment providers for top-ups, by their `key`. Payouts always use Alipay. */
export const outModes: Record<1 | 2, PayMode> = {
  1: { name: '支付宝', provider: 'alipay', key: 1 },
  2: { name: '微信', provider: 'wxpay', key: 2 },
}

export interface CashOut {
  cardUserName: string
  cardNum: string
  money: number
  extractForm: number
}

interface Recharge {
  userId: string
  money: number | string
  payplatForm: number
}

export const assets = () => post<UserWallet>('/userWallet/getUserInfo')
/** Returns the transactions of one type, or of all types (-1). If dates are given, returns only transactions between them. */
export const incomeList = ({ type = -1, startDate = '', endDate = '', pageNo = 1, pageSize = 10 }: Paging & { type?: number; startDate?: string; endDate?: string }) =>
  rows<UserIncomeLog>('/userIncomeLog/list', { type, startDate, endDate, pageNo, pageSize })
export const cashRecord = (pageNo = 1, pageSize = 10) => rows<UserExtractLog>('/userExtractLog/list', { pageNo, pageSize })
export const cashOut = ({ cardUserName, cardNum, money, extractForm }: CashOut) => change('/userExtractLog/extract', { cardUserName, cardNum, money, extractForm })

/** Tops up the wallet. Resolves once the user has paid in the provider's payment sheet. */
export async function recharge({ userId, money, payplatForm }: Recharge, isHere = stillHere()): Promise<void> {
  const { provider } = payplatForm === outModes[2].key ? outModes[2] : outModes[1]
  const orderInfo = await fetchOrderInfo(`${BASE_URL}/userWallet/recharge`, { userId, money, payplatForm })
  if (!isHere()) throw cancelled()
  await requestPayment({ provider, orderInfo: provider === 'wxpay' ? lowerKeys(Object(orderInfo) as object) : orderInfo })
}
