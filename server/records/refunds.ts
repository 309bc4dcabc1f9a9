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

export const refundsAt = (shopId: string): Readonly<Refund>[] => byShop(shopId).map(updateRefund)
export const refundsOf = (userId: string): Readonly<Refund>[] => byBuyer(userId).map(updateRefund)

/** Returns a refund request in its present state. */
function refundFor(id: string, isMeant: (refund: Readonly<Refund>) => boolean): Readonly<Refund> {
  return updateRefund(meant(refunds.get(id), isMeant, '该售后申请不存在'))
}
export const ownRefund = (id: string, userId: string) => refundFor(id, (refund) => refund.userId === userId)
/** Returns a refund request that the user's shop has received. */
export const askedRefund = (id: string, userId: string) => refundFor(id, (refund) => isRunBy(refund.shopId, userId))
/** Returns a refund request if the user is its buyer or its seller. */
export const sharedRefund = (id: string, userId: string) => refundFor(id, (refund) => refund.userId === userId || isRunBy(refund.shopId, userId))

/** Returns the refund request of an order line. Call `updateOrder` first, because the deadline for its next step may be over. */
export const refundOf = ({ refundId = '' }: Readonly<OrderLine>): Readonly<Refund> | undefined => refunds.get(refundId)

function boughtWith({ orderItemId }: Readonly<Refund>): { line: Readonly<OrderLine>; order: Readonly<Order> } {
  const line = orderLines.get(orderItemId) ?? refuse('该订单不存在')
  return { line, order: orders.get(line.orderId) ?? refuse('该订单不存在') }
}

/** Returns whether an order line needn't be sent, because the seller has agreed to a refund. */
export const isGivenUp = (line: Readonly<OrderLine>): boolean => ['7', '9'].includes(refundOf(line)?.refundSts ?? '')
const isPaidBack = (line: Readonly<OrderLine>): boolean => refundOf(line)?.refundSts === '9'

/**
 * Brings an order and its refund requests up to date, and returns the order. Call this before you read their states, because they also change
 * when a seller misses a deadline.
 */
export function updateOrder({ id }: Pick<Order, 'id'>): Readonly<Order> {
  for (const line of linesOf(id)) {
    const refund = refundOf(line)
    if (refund) doMissedStep(refund)
  }
  return updateState(id)
}

function updateRefund(refund: Readonly<Refund>): Readonly<Refund> {
  updateOrder(boughtWith(refund).order)
  return refunds.get(refund.id) ?? refund
}

const day = 24 * 3600
/** For each state in which the seller must do the next step: the time for this step in seconds, and the text for the log if the seller misses it. */
const deadlines: Partial<Record<RefundState, { patience: number; missed: string }>> = {
  0: { patience: 2 * day, missed: '逾期未处理' },
  6: { patience: 10 * day, missed: '逾期未确认收货' },
  7: { patience: 2 * day, missed: '逾期未转账' },
}

/** If the deadline for the next step of a refund request is over, does this step in place of the seller, because the app promises it to buyers. */
function doMissedStep(refund: Readonly<Refund>): void {
  const { id, refundSts, createDate } = refund
  // Earlier versions also waited for the return of goods that were never sent.
  if (refundSts === '5' && !mustReturn(refund)) return void approve(refund, '商品未发货，不用退回')
  const deadline = deadlines[refundSts]
  if (!deadline || now() < (logsOf(id).at(-1)?.createDate ?? createDate) + deadline.patience) return
  const approval = `${deadline.missed}，平台已自动通过`
  if (refundSts === '0' && mustReturn(refund)) approve(refund, approval)
  else if (boughtWith(refund).order.payplatForm) payBack(refund, `${deadline.missed}，平台已自动退款`)
  // If the buyer has paid outside the app, only the seller can pay the money back.
  else if (refundSts !== '7') keepRefund({ ...refund, refundSts: '7' }, '商家', approval)
}

/**
 * Returns whether the buyer must send the goods back before the seller pays. Goods that were never sent needn't be returned. But an order that
 * the buyer has received without any parcel counts as sent, because the seller may have handed over the goods in person.
 */
function mustReturn(refund: Readonly<Refund>): boolean {
  const { line, order } = boughtWith(refund)
  const isHandedOver = order.status === 50 && linesOf(order.id).every(({ logistics }) => !logistics)
  return refund.applyType === 2 && refund.refundSts !== '7' && (isHandedOver || !!line.logistics)
}

/** Approves a refund request. The next step is the return of the goods or, if they needn't be returned, the payment. */
export function approve(refund: Readonly<Refund>, remarks: string): void {
  keepRefund({ ...refund, refundSts: mustReturn(refund) ? '5' : '7' }, '商家', remarks)
}

/** Marks a refund as paid. Goods that were never sent go back into stock, unless the buyer has returned them and so must have received them. */
export function payBack(refund: Readonly<Refund>, remarks: string): void {
  const { line, order } = boughtWith(refund)
  const refundAmount = amountOf(refund)
  keepRefund({ ...refund, refundAmount, refundSts: '9' }, '商家', remarks)
  if (!line.logistics && !refund.logistics) takeStock(line.productId, line.productSkuId, -line.quantity)
  // If the order is completed, the seller already has the money. If the buyer has paid outside the app, `earned` is 0.
  if (order.status === 50) moveMoney(sellerOf(order), -Math.min(refundAmount, order.earned ?? 0), 5, `退款：${order.orderNo}`)
  updateState(order.id)
}

/**
 * Returns the amount to pay back, in cents. The last refund of an order includes the postage if none of the goods were sent. The amount of a
 * finished refund already contains it.
 */
function amountOf(refund: Readonly<Refund>): number {
  const { line, order } = boughtWith(refund)
  const isSent = !!refund.logistics || mustReturn(refund)
  const isLast = linesOf(order.id).every((each) => !each.logistics && (each.id === line.id || isPaidBack(each)))
  return refund.refundAmount + (isLast && !isSent && refund.refundSts !== '9' ? order.postage : 0)
}

/** Closes a paid order when everything is refunded, and marks it as sent when no more goods have to be sent. Returns the order. */
function updateState(id: string): Readonly<Order> {
  const order = orders.get(id) ?? refuse('该订单不存在')
  const lines = linesOf(id)
  if ([20, 40, 50].includes(order.status) && lines.every(isPaidBack)) return endOrder(order, 60)
  const sent = lines.find(({ logistics }) => logistics)
  if (order.status !== 20 || !sent || !lines.every((line) => line.logistics || isGivenUp(line))) return order
  // Earlier versions stored no parcel in a partly sent order, so the parcel of a line is used.
  return orders.put({ logistics: sent.logistics, logisticsNum: sent.logisticsNum, ...order, status: 40 })
}

/** Completes an order after the buyer has confirmed the receipt. Refunds that the seller has agreed to are paid first. */
export function completeOrder({ id, payplatForm }: Readonly<Order>): void {
  for (const line of linesOf(id)) {
    const refund = refundOf(line)
    if (refund?.refundSts === '7' && payplatForm) payBack(refund, '买家已确认收货，平台已自动退款')
  }
  const order = updateState(id)
  if (order.status !== 60) endOrder(order, 50)
}

/**
 * Ends an order as completed (50) or refunded (60), and pays the seller. The seller gets the payment minus the finished refunds. If all goods
 * were refunded after they were sent, this is the postage. If the buyer has paid outside the app, the seller already has the money and gets
 * nothing here.
 */
function endOrder(order: Readonly<Order>, status: 50 | 60): Readonly<Order> {
  // The seller of a completed order was already paid.
  if (order.status === 50) return orders.put({ ...order, status })
  const givenBack = linesOf(order.id).filter(isPaidBack).reduce((sum, line) => sum + (refundOf(line)?.refundAmount ?? 0), 0)
  const earned = order.payplatForm ? order.payment - givenBack : 0
  moveMoney(sellerOf(order), earned, 2, `货款：${order.orderNo}`)
  return orders.put({ ...order, status, earned })
}

const sellerOf = ({ shopId }: Readonly<Order>): string => shops.get(shopId)?.userId ?? refuse('该店铺不存在或已关闭')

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
    orderStatus: order.status,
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
