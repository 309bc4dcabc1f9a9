import type { OrderRefund, OrderRefundLog } from '../../src/api/refund.ts'
import { meant, refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now, timeText } from '../times.ts'
import { takeStock } from './goods.ts'
import { linesOf, orderLines, orders, type Order, type OrderLine } from './orders.ts'
import { isRunBy, shops } from './shops.ts'
import { authorOf } from './users.ts'
import { moveMoney } from './wallet.ts'

/**
 * The state of a refund request: 0 waiting for the seller's response, 2 refused, 5 waiting for the buyer to return the goods, 6 goods on
 * the way back, 7 waiting for the seller's payment, 9 finished.
 */
export type RefundState = '0' | '2' | '5' | '6' | '7' | '9'

/** A buyer's request for a refund of one order line. */
export interface Refund extends Pick<OrderRefund, 'id' | 'refundNo' | 'applyType' | 'orderItemId' | 'buyerMsg' | 'logistics' | 'logisticsNum'> {
  userId: string
  shopId: string
  refundSts: RefundState
  /** In cents. */
  refundAmount: number
  buyerRemark: string
  /** Pictures that support the request. */
  photos: string[]
  refuseReason: string
  /** Unix time in seconds. */
  createDate: number
}

interface RefundLog extends Pick<OrderRefundLog, 'id' | 'objType' | 'remarks'> {
  refundId: string
  createDate: number
}

export const refunds = table<Refund>('refund', (refund) => refund.id)
const refundLogs = table<RefundLog>('refundLog', (log) => log.id)

const byShop = gathered(refunds, (refund) => refund.shopId)
const byBuyer = gathered(refunds, (refund) => refund.userId)
const logsOf = gathered(refundLogs, (log) => log.refundId)

export const refundsAt = (shopId: string): Readonly<Refund>[] => byShop(shopId).map(asOfNow)
export const refundsOf = (userId: string): Readonly<Refund>[] => byBuyer(userId).map(asOfNow)

function refundFor(id: string, isMeant: (refund: Readonly<Refund>) => boolean): Readonly<Refund> {
  return asOfNow(meant(refunds.get(id), isMeant, '该售后申请不存在'))
}
export const ownRefund = (id: string, userId: string) => refundFor(id, (refund) => refund.userId === userId)
/** Returns a refund request that the user's shop has received. */
export const askedRefund = (id: string, userId: string) => refundFor(id, (refund) => isRunBy(refund.shopId, userId))
/** Returns a refund request if the user is its buyer or its seller. */
export const sharedRefund = (id: string, userId: string) => refundFor(id, (refund) => refund.userId === userId || isRunBy(refund.shopId, userId))

export function refundOf({ refundId = '' }: Readonly<OrderLine>): Readonly<Refund> | undefined {
  const refund = refunds.get(refundId)
  return refund && asOfNow(refund)
}

const day = 24 * 3600
/**
 * For each state in which the seller must do the next step: the time that they have for it, in seconds, and what the log says if they miss it.
 * After this time, the buyer gets the money back, because the app promises this.
 */
const deadlines: Partial<Record<RefundState, { patience: number; missed: string }>> = {
  0: { patience: 2 * day, missed: '逾期未处理' },
  6: { patience: 10 * day, missed: '逾期未确认收货' },
  7: { patience: 2 * day, missed: '逾期未转账' },
}

/** Returns a refund request in its present state. If the seller hasn't done the next step in time, does this step first. */
function asOfNow(refund: Readonly<Refund>): Readonly<Refund> {
  // Earlier versions also waited for the return of goods that were never sent.
  if (['5', '6'].includes(refund.refundSts) && !mustReturn(refund)) return keepRefund({ ...refund, refundSts: '7' }, '商家', '商品未发货，不用退回')
  const lastStep = logsOf(refund.id).at(-1)?.createDate ?? refund.createDate
  const deadline = deadlines[refund.refundSts]
  if (!deadline || now() < lastStep + deadline.patience) return refund
  const moveTo = (refundSts: RefundState) => keepRefund({ ...refund, refundSts }, '商家', `${deadline.missed}，平台已自动通过`)
  if (refund.refundSts === '0' && mustReturn(refund)) return moveTo('5')
  if (boughtWith(refund).order.payplatForm) return payBack(refund, `${deadline.missed}，平台已自动退款`)
  // If the buyer has paid outside the app, only the seller can pay the money back.
  return refund.refundSts === '7' ? refund : moveTo('7')
}

/** Returns whether the buyer must send the goods back before they get the money. */
export const mustReturn = (refund: Readonly<Refund>): boolean => refund.applyType === 2 && !!boughtWith(refund).line.logistics

/** Returns whether an order line needn't be sent, because the seller has agreed to a refund. */
export const isGivenUp = (line: Readonly<OrderLine>): boolean => ['7', '9'].includes(refundOf(line)?.refundSts ?? '')

/** Returns an order in its present state. It can change when a refund is overdue, and counts as sent when no more goods have to be sent. */
export function orderNow({ id }: Readonly<Order>): Readonly<Order> {
  const lines = linesOf(id)
  const waiting = lines.filter((line) => !isGivenUp(line) && !line.logistics)
  const sent = lines.find(({ logistics }) => logistics)
  const order = orders.get(id) ?? refuse('该订单不存在')
  if (order.status !== 20 || waiting.length || !sent) return order
  // Earlier versions noted the parcel in the order only when everything was sent.
  return orders.put({ logistics: sent.logistics, logisticsNum: sent.logisticsNum, ...order, status: 40 })
}

function boughtWith({ orderItemId }: Readonly<Refund>): { line: Readonly<OrderLine>; order: Readonly<Order> } {
  const line = orderLines.get(orderItemId) ?? refuse('该订单不存在')
  return { line, order: orders.get(line.orderId) ?? refuse('该订单不存在') }
}

const isPaidBack = ({ refundId = '' }: Readonly<OrderLine>) => refunds.get(refundId)?.refundSts === '9'

/** Returns the amount to pay back, in cents. The last refund of an order includes the postage if none of the goods were sent. */
function amountOf(refund: Readonly<Refund>): number {
  const { line, order } = boughtWith(refund)
  const isLast = linesOf(order.id).every((each) => !each.logistics && (each.id === line.id || isPaidBack(each)))
  return refund.refundAmount + (isLast && refund.refundSts !== '9' ? order.postage : 0)
}

/** Completes an order. The seller gets the payment without the refunds that they have agreed to. */
export function completeOrder(order: Readonly<Order>): void {
  for (const refund of linesOf(order.id).map(refundOf)) {
    if (refund?.refundSts === '7' && order.payplatForm) payBack(refund, '买家已确认收货，平台已自动退款')
  }
  const rest = orders.get(order.id)
  // If everything was refunded, the order has already ended.
  if (rest && rest.status !== 60) endOrder(rest, 50)
}

/**
 * Ends an order as completed (50) or refunded (60). The seller gets the payment minus the finished refunds, for example the postage of goods
 * that were sent back. If the buyer has paid outside the app, the seller already has the money and gets nothing here.
 */
function endOrder(order: Readonly<Order>, status: 50 | 60): void {
  const givenBack = linesOf(order.id).filter(isPaidBack).reduce((sum, { refundId = '' }) => sum + (refunds.get(refundId)?.refundAmount ?? 0), 0)
  const earned = order.payplatForm ? order.payment - givenBack : 0
  orders.put({ ...order, status, earned })
  moveMoney(sellerOf(order), earned, 2, `货款：${order.orderNo}`)
}

const sellerOf = ({ shopId }: Readonly<Order>): string => shops.get(shopId)?.userId ?? refuse('该店铺不存在或已关闭')

/** Marks a refund as paid. Goods that weren't sent go back into stock. A completely refunded order is closed. */
export function payBack(refund: Readonly<Refund>, remarks: string): Readonly<Refund> {
  const { line, order } = boughtWith(refund)
  const ended = keepRefund({ ...refund, refundAmount: amountOf(refund), refundSts: '9' }, '商家', remarks)
  if (!line.logistics) takeStock(line.productId, line.productSkuId, -line.quantity)
  const isAll = linesOf(order.id).every(isPaidBack)
  if (order.status === 50) {
    moveMoney(sellerOf(order), -Math.min(ended.refundAmount, order.earned ?? 0), 5, `退款：${order.orderNo}`)
    if (isAll) orders.put({ ...order, status: 60 })
  } else if (isAll) endOrder(order, 60)
  return ended
}

/** Saves a refund request and adds an entry to its log. `objType` is "买家" if the buyer has acted, otherwise "商家" (seller). */
export function keepRefund(refund: Refund, objType: RefundLog['objType'], remarks: string, createDate = now()): Readonly<Refund> {
  refundLogs.put({ id: newId(), refundId: refund.id, objType, remarks, createDate })
  return refunds.put(refund)
}

/** Returns the log of a refund request, the oldest entry first. */
export function refundLogOf(id: string): OrderRefundLog[] {
  return logsOf(id).map(({ id, objType, remarks, createDate }) => ({ id, objType, remarks, createDate: timeText(createDate) }))
}

export function refundInfoOf(refund: Readonly<Refund>): OrderRefund {
  const { line, order } = boughtWith(refund)
  return {
    ...refund,
    orderId: order.id,
    orderNo: order.orderNo,
    orderStatus: orderNow(order).status,
    orderAmount: order.payment / 100,
    productImage: line.productImage,
    productName: line.productName,
    productSkuName: line.productSkuName,
    productPrice: line.price / 100,
    goodsNum: line.quantity,
    refundAmount: amountOf(refund) / 100,
    shopName: shops.get(refund.shopId)?.shopName,
    userName: authorOf(refund.userId).userName,
    createDate: timeText(refund.createDate),
  }
}
