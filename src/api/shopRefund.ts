import { change, post, rows } from './mallAjax'
import type { OrderRefund } from './refund'

export { fetchRefundLogs, stateEnum, stateMap } from './refund'

interface RefundQuery {
  keyword?: string
  applyType?: number
  productName?: string
  orderNo?: string
  refundNo?: string
  state?: string
  startDate?: string
  endDate?: string
}

/** Returns the refund requests to the seller's shop, all in one response. */
export const fetchRefundList = ({ keyword, applyType, productName, orderNo, refundNo, state = '-1', startDate, endDate }: RefundQuery = {}) =>
  rows<OrderRefund>('/orderShop/refundList', { keyword, applyType, productName, orderNo, refundNo, refundSts: state, startDate, endDate }, { createDate: '' })
export const fetchRefundDetail = (id: string) => post<OrderRefund>('/orderShop/refundDetail', { id })
export const agreeRefund = (id: string) => change('/orderShop/agreeRefund', { id })
export const refuseRefund = (id: string, remark = '') => change('/orderShop/refuseRefund', { id, remark })
export const confirmReceipt = (id: string) => change('/orderShop/confirmReceipt', { id })
export const transferRefund = (id: string) => change('/orderShop/refundUser', { id })
