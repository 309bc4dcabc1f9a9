import { locked } from '@/utils/locked'
import type { Yuan } from '@/utils/money'
import type { UserReceiveAddr } from './address'
import { change, post, rows } from './mallAjax'

/** An order, as its buyer and its seller see it. */
export interface Order {
  id: string
  orderNo: string
  /** One of `orderEnum`. */
  status: number
  orderItem: OrderItem[]
  totalQuantity: number
  payment: Yuan
  postage: Yuan
  createDate: string
  shopping?: Shopping
  /** 1 Alipay, 2 WeChat Pay, 3 the wallet; none before it is paid. */
  payplatForm?: number
  paymentDate?: string
  sendDate?: string
  logistics?: string
  logisticsNum?: string
  /** The seller's own. */
  remark?: string
  /** The buyer. */
  userName: string
}

export interface OrderItem {
  id: string
  orderId: string
  productName: string
  productImage: string
  /** The picked spec values, empty for goods without specs. */
  productSkuName?: string
  /** A piece's price, as the buyer sees it. */
  currentunitprice: Yuan
  /** The same, for the seller. */
  price: Yuan
  quantity: number
  /** The buyer's. */
  remark?: string
  /** Who carries it, once it was sent. */
  logistics?: string
  logisticsNum?: string
  /** The request to send it back, once there is one. */
  refundId?: string
}

/** Where an order goes: a copy of the address that the buyer chose. */
export interface Shopping extends Omit<UserReceiveAddr, 'id' | 'isDefault'> {
  street?: string
}

export const orderEnum = { cancelled: 0, unpaid: 10, paid: 20, sent: 40, received: 50, closed: 60 } as const
export const orderStatus: Partial<Record<number, string>> = {
  0: '已取消',
  10: '未付款',
  20: '已付款',
  40: '已发货',
  50: '交易成功',
  60: '交易关闭',
}

export interface CreateOrderReply {
  /** None where the lines made several orders; they are paid together by `orderMergedId`. */
  orderId?: string
  orderMergedId?: string
  orderNo?: string
  /** Not every server tells the sum. */
  money?: Yuan
}

interface NewOrder {
  /** A receiving address of the buyer's. */
  shoppingId: string
  productList: { productId: string; shopId?: string; productSkuId?: string; quantity: number; remark: string }[]
}

export const createOrder = locked(({ shoppingId, productList }: NewOrder) =>
  change<CreateOrderReply>('/order/createOrder', {
    shoppingId,
    productList: productList.map(({ productId, shopId, productSkuId, quantity, remark }) => ({ productId, shopId, productSkuId, quantity, remark })),
  }),
)
/** The buyer's own orders in one state, -1 for all. */
export const userList = (pageNo = 1, status = -1) => rows<Order>('/order/userList', { status, pageNo }, { orderItem: [] })
export const detail = (orderId: string) => post<Order>('/order/detail', { orderId }, { orderItem: [] })
export const cancel = locked((orderId: string) => change('/order/cancel', { orderId }))
export const receipt = locked((orderId: string) => change('/order/receipt', { orderId }))
