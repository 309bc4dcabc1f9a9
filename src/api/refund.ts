import { locked } from '@/utils/locked'
import type { Yuan } from '@/utils/money'
import { change, post, rows } from './mallAjax'
import type { Paging } from './records'

/** A buyer's request for a refund of one item of an order. The seller sees the same record. */
export interface OrderRefund {
  id: string
  refundNo: string
  /** The state of the request, one of `stateEnum`. */
  refundSts: string
  /** 1 if the buyer only wants the money back, 2 if the buyer also returns the goods. */
  applyType: number
  orderId: string
  orderNo: string
  orderItemId: string
  orderStatus: number
  orderAmount: Yuan
  productImage: string
  productName: string
  productSkuName?: string
  productPrice: Yuan
  goodsNum: number
  refundAmount: Yuan
  buyerMsg: string
  buyerRemark?: string
  refuseReason?: string
  shopId?: string
  shopName?: string
  /** The buyer's name. */
  userName: string
  /** The delivery company that takes the goods back to the seller. */
  logistics?: string
  logisticsNum?: string
  createDate: string
}

/** One step in the history of a refund request. */
export interface OrderRefundLog {
  id: string
  objType: '商家' | '买家'
  remarks: string
  createDate: string
}

export const stateEnum = { all: '-1', pending: '0', refused: '2', beReturn: '5', beTake: '6', beTransfer: '7', ended: '9' } as const
export const stateMap: Partial<Record<string, string>> = {
  '-1': '全部',
  0: '申请维权',
  2: '卖家拒绝',
  5: '买家待退货',
  6: '卖家待收货',
  7: '待转账',
  9: '维权结束',
}

/** The kinds of refund: 1 is only a refund, 2 is a refund after the buyer has returned the goods. */
export const applyTypes: Partial<Record<number, string>> = { 1: '仅退款', 2: '退货退款' }

interface Application {
  orderId: string
  orderItemId: string
  goodsNum: number
  applyType: number
  buyerMsg: string
  buyerRemark: string
  /** The pictures as JSON text: [{ mediaUrl, type: "img" }] */
  photoFiles: string
}

export const refund = locked(({ orderId, orderItemId, goodsNum, applyType, buyerMsg, buyerRemark, photoFiles }: Application) =>
  change('/orderRefund/add', { orderId, orderItemId, goodsNum, applyType, buyerMsg, buyerRemark, photoFiles }),
)
export const addLogistics = locked(({ id, logistics, logisticsNum }: { id: string; logistics: string; logisticsNum: string }) =>
  change('/orderRefund/userAddLogistics', { id, logistics, logisticsNum }),
)
export const fetchMyRefunds = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<OrderRefund>('/orderRefund/myList', { pageNo, pageSize }, { createDate: '' })
export const fetchRefundDetail = (id: string) => post<OrderRefund>('/orderRefund/detail', { id }, { createDate: '' })
export const fetchRefundLogs = (id: string, pageNo = 1, pageSize = 30) => rows<OrderRefundLog>('/orderRefundLog/list', { id, pageNo, pageSize }, { createDate: '' })
export const recallRefund = (id: string) => change('/orderRefund/cancel', { id })
