import { post, rows } from './mallAjax'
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

/** What buyers of the seller's shop want back; all at once. */
export const fetchRefundList = ({ keyword, applyType, productName, orderNo, refundNo, state = '-1', startDate, endDate }: RefundQuery = {}) =>
  rows<OrderRefund>('/orderShop/refundList', { keyword, applyType, productName, orderNo, refundNo, refundSts: state, startDate, endDate }, { createDate: '' })
export const fetchRefundDetail = (id: string) => post<OrderRefund>('/orderShop/refundDetail', { id })
export const agreeRefund = (id: string) => post('/orderShop/agreeRefund', { id })
export const refuseRefund = (id: string, remark = '') => post('/orderShop/refuseRefund', { id, remark })
export const confirmReceipt = (id: string) => post('/orderShop/confirmReceipt', { id })
export const transferRefund = (id: string) => post('/orderShop/refundUser', { id })
