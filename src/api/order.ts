import { locked } from '@/utils/locked'
import type { Yuan } from '@/utils/money'
import type { UserReceiveAddr } from './address'
import { change, post, rows } from './mallAjax'

/** An order as the buyer and the seller see it. */
export interface Order {
  id: string
  orderNo: string
  /** The state of the order, one of `orderEnum`. */
  status: number
  orderItem: OrderItem[]
  totalQuantity: number
  payment: Yuan
  postage: Yuan
  createDate: string
  shopping?: Shopping
  /** 1 Alipay, 2 WeChat Pay, 3 the wallet. Missing if the order isn't paid, or was paid outside the app. */
  payplatForm?: number
  paymentDate?: string
  sendDate?: string
  logistics?: string
  logisticsNum?: string
  /** The seller's private note. Empty in the buyer's orders. */
  remark?: string
  /** The buyer's name. */
  userName: string
}

/** Returns true if the buyer has paid the seller outside the app. Then no money goes through the platform, and only the seller can pay it back. */
export const isPaidOutside = ({ paymentDate, payplatForm }: Order) => Boolean(paymentDate && !payplatForm)

export interface OrderItem {
  id: string
  orderId: string
  productName: string
  productImage: string
  /** The name of the variant, empty for goods without variants. */
  productSkuName?: string
  /** The price of one piece. The buyer's pages read this field. */
  currentunitprice: Yuan
  /** The price of one piece. The seller's pages read this field. */
  price: Yuan
  quantity: number
  /** The buyer's note. */
  remark?: string
  /** The delivery company, or "无需物流" (no delivery needed). Set once the goods were sent. */
  logistics?: string
  logisticsNum?: string
  refundId?: string
}

/** The delivery address of an order. It is a copy, so later changes of the buyer's address don't affect it. */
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
  /** Missing if the goods come from several shops, because each shop gets its own order. Then use `orderMergedId` to pay all orders together. */
  orderId?: string
  orderMergedId?: string
  orderNo?: string
  /** The amount to pay for all orders together. */
  money?: Yuan
}

interface NewOrder {
  /** The id of one of the buyer's delivery addresses. */
  shoppingId: string
  productList: { productId: string; shopId?: string; productSkuId?: string; quantity: number; remark: string }[]
}

export const createOrder = locked(({ shoppingId, productList }: NewOrder) =>
  change<CreateOrderReply>('/order/createOrder', {
    shoppingId,
    productList: productList.map(({ productId, shopId, productSkuId, quantity, remark }) => ({ productId, shopId, productSkuId, quantity, remark })),
  }),
)
/** Returns the buyer's orders in one state. With the `status` -1, returns orders in any state. */
export const userList = (pageNo = 1, status = -1) => rows<Order>('/order/userList', { status, pageNo }, { orderItem: [] })
export const detail = (orderId: string) => post<Order>('/order/detail', { orderId }, { orderItem: [] })
export const cancel = locked((orderId: string) => change('/order/cancel', { orderId }))
export const receipt = locked((orderId: string) => change('/order/receipt', { orderId }))
