import type { Order as OrderInfo, OrderItem, Shopping } from '../../src/api/order.ts'
import { meant } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { isRunBy } from './shops.ts'
import { authorOf } from './users.ts'

/** A buyer's order from one shop. All stored amounts are in cents. */
export interface Order extends Pick<OrderInfo, 'id' | 'orderNo' | 'payplatForm' | 'logistics' | 'logisticsNum'> {
  userId: string
  shopId: string
  /** All orders that were placed together have the same `mergedId`. */
  mergedId: string
  /** The buyer's request as JSON text. `placeOrders` uses this text to recognise a repeated request. */
  request: string
  status: 0 | 10 | 20 | 40 | 50 | 60
  payment: number
  postage: number
  shopping: Shopping
  /** The amount that the seller received in the app when the order was completed or closed. */
  earned?: number
  /** The seller's private note. */
  remark: string
  /** Unix time in seconds, like all dates here. */
  createDate: number
  paymentDate?: number
  sendDate?: number
}

/** Goods in an order, with the name, picture and price that they had when the order was placed. */
export interface OrderLine extends Pick<OrderItem, 'id' | 'orderId' | 'productName' | 'productImage' | 'quantity' | 'logistics' | 'logisticsNum' | 'refundId'> {
  productId: string
  productSkuId: string
  productSkuName: string
  price: number
  /** The buyer's note. */
  remark: string
}

export const orders = table<Order>('order', (order) => order.id)
export const orderLines = table<OrderLine>('orderLine', (line) => line.id)

export const ordersOf = gathered(orders, (order) => order.userId)
export const ordersAt = gathered(orders, (order) => order.shopId)
export const ordersMadeWith = gathered(orders, (order) => order.mergedId)
export const linesOf = gathered(orderLines, (line) => line.orderId)

export const hasOrdered = (userId: string) => (ordersOf(userId).length ? 1 : 0)

const missing = '该订单不存在'
export const ownOrder = (id: string, userId: string) => meant(orders.get(id), (order) => order.userId === userId, missing)
/** Returns an order that was placed in the user's shop. */
export const soldOrder = (id: string, userId: string) => meant(orders.get(id), ({ shopId }) => isRunBy(shopId, userId), missing)
export const ownLine = (id: string, userId: string) => meant(orderLines.get(id), ({ orderId }) => orders.get(orderId)?.userId === userId, missing)

const textOf = (seconds?: number) => (seconds ? timeText(seconds) : undefined)

export function orderInfoOf(order: Readonly<Order>): OrderInfo {
  const { id, orderNo, status, shopping, payplatForm, logistics, logisticsNum, remark, createDate, paymentDate, sendDate } = order
  const lines = linesOf(id)
  return {
    id, orderNo, status, shopping, payplatForm, logistics, logisticsNum, remark,
    orderItem: lines.map(lineInfoOf),
    totalQuantity: lines.reduce((sum, { quantity }) => sum + quantity, 0),
    payment: order.payment / 100,
    postage: order.postage / 100,
    createDate: timeText(createDate),
    paymentDate: textOf(paymentDate),
    sendDate: textOf(sendDate),
    userName: authorOf(order.userId).userName,
  }
}

function lineInfoOf(line: Readonly<OrderLine>): OrderItem {
  return { ...line, price: line.price / 100, currentunitprice: line.price / 100 }
}
