import { addresses } from '../../records/addresses.ts'
import { numberAt, placeOrders, type Wish } from '../../records/checkout.ts'
import { choiceOf, goods, skusOf, takeStock } from '../../records/goods.ts'
import { linesOf, orderLines, orders, type Order } from '../../records/orders.ts'
import { keepRefund, refunds, type Refund } from '../../records/refunds.ts'
import { newId } from '../../tables.ts'
import { chance, day, present } from '../chance.ts'
import { idOf } from '../ids.ts'
import { addressIdOf } from './fillAddresses.ts'
import { purchases, type Purchase } from './purchases.ts'

const hour = 3600

/** Creates orders in every state, some of them with a refund request. */
export function seedOrders(): void {
  for (const purchase of purchases.toSorted((one, other) => other.daysAgo - one.daysAgo)) {
    const address = addresses.get(addressIdOf(purchase.buyer))
    const wishes = purchase.lines.map(wishFor)
    // The demo data contains the present stock, so old orders must not reduce it. `placeOrders` removes the goods from the stock, so they
    // are added first.
    for (const { productId, productSkuId, quantity } of wishes) takeStock(productId, productSkuId, -quantity)
    const time = present - purchase.daysAgo * day * (1 + chance() * 0.1)
    const made = address ? placeOrders(address, wishes, Math.floor(time)) : []
    for (const [place, order] of made.entries()) follow(order, purchase, place === 0)
  }
}

function wishFor([name, specs, quantity, remark = '']: Purchase['lines'][number]): Wish {
  const productId = idOf('goods', name)
  const sku = skusOf(productId).find((each) => choiceOf(each) === specs)
  if (!goods.get(productId) || (specs && !sku)) throw new Error(`The mall has no "${name}" in "${specs}"`)
  return { productId, productSkuId: sku?.id ?? '', quantity, remark }
}

/** Changes a new order to the state of the purchase. With `hasRefund`, also creates the purchase's refund request, if there is one. */
function follow(order: Readonly<Order>, { status, refund }: Purchase, hasRefund: boolean): void {
  const { id, createDate } = order
  const isPaid = status >= 20
  const isSent = status >= 40
  const parcel = isSent ? { logistics: '顺丰速运', logisticsNum: `SF10${order.orderNo.slice(4)}` } : {}
  orders.put({
    ...order, status, ...parcel,
    ...(isPaid && { payplatForm: 1, paymentDate: createDate + 90 }),
    ...(isSent && { sendDate: createDate + 20 * hour }),
  })
  for (const [place, line] of linesOf(id).entries()) {
    const refundId = refund && hasRefund && !place ? idOf('refund', id) : undefined
    orderLines.put({ ...line, ...parcel, refundId })
    if (refund && refundId) seedRefund({ ...order, status }, line.id, line.price * line.quantity, refundId, refund)
  }
}

/** Creates a refund request, and a log of the steps that have led to its state. */
function seedRefund(order: Order, orderItemId: string, refundAmount: number, id: string, { state, type, reason, words, answer = '' }: NonNullable<Purchase['refund']>): void {
  const time = order.createDate + (order.status > 20 ? 50 : 2) * hour
  const isSentBack = type === 2 && ['6', '7', '9'].includes(state)
  const refund: Refund = {
    id, orderItemId, refundAmount, userId: order.userId, shopId: order.shopId, applyType: type, refundSts: state,
    refundNo: `T${numberAt(time, refunds.all().length)}`,
    buyerMsg: reason, buyerRemark: words, photos: [], refuseReason: state === '2' ? answer : '',
    ...(isSentBack && { logistics: '韵达快递', logisticsNum: `YD${newId().slice(-12)}` }),
    createDate: time,
  }
  const steps: [who: '买家' | '商家', what: string][] = [['买家', `申请${type === 1 ? '仅退款' : '退货退款'}：${reason}。${words}`]]
  if (state === '2') steps.push(['商家', `拒绝了申请：${answer}`])
  else if (state !== '0') steps.push(['商家', `同意了申请。${answer}`])
  if (isSentBack) steps.push(['买家', `已寄回商品，${refund.logistics}：${refund.logisticsNum}`])
  if (isSentBack && state !== '6') steps.push(['商家', '已收到退回的商品'])
  if (state === '9') steps.push(['商家', '已转账，维权结束'])
  for (const [place, [who, what]] of steps.entries()) keepRefund(refund, who, what, Math.min(time + place * 9 * hour, present))
}
