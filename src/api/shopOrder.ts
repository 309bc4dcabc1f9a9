import { locked } from '@/utils/locked'
import { change, post, rows } from './mallAjax'
import { orderStatus, type Order, type Shopping } from './order'
import type { Paging } from './records'

/** The names of the order states, by number. -1 means orders in any state. */
export const STATUS: Partial<Record<number, string>> = { [-1]: '全部', ...orderStatus }
/** The names of the payment methods, by the `payplatForm` of an order. */
export const payPlatforms: Partial<Record<number, string>> = { 1: '支付宝支付', 2: '微信支付', 3: '钱包支付' }

const blank = { orderItem: [], totalQuantity: 0, createDate: '' }

/** Returns the orders of the seller's shop. */
export const orderList = ({ status, keyWords, pageNo = 1, pageSize = 10 }: Paging & { status: number; keyWords: string }) =>
  rows<Order>('/orderShop/list', { status, keyWords, pageNo, pageSize }, blank)
export const orderDetail = ({ id }: { id: string }) => post<Order>('/orderShop/detail', { id }, blank)
export const setRemark = locked(({ id, remark }: { id: string; remark: string }) => change('/orderShop/upRemark', { orderId: id, remark }))

interface Parcel {
  orderId: string
  /** The ids of the order items in the parcel. */
  orderItem: string[]
  /** The delivery company, or "无需物流" (no delivery needed). */
  logistics: string
  logisticsNum?: string
}
export const sendGoods = locked(({ orderId, orderItem, logistics, logisticsNum }: Parcel) =>
  change('/orderShop/send', { orderId, orderItem, logistics, logisticsNum }),
)

type NewAddress = Pick<Shopping, 'mobile' | 'userName' | 'adcode' | 'address' | 'regions'> & { orderId: string }
export const setAddress = locked(({ orderId, mobile, userName, adcode, address, regions }: NewAddress) =>
  change('/shopping/upUserShopping', { orderId, mobile, userName, adcode, address, regions }),
)
export const offlinePay = (id: string) => change('/orderShop/offlinePay', { id })
