// @vitest-environment node
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { goods, skus } from './records/goods.ts'
import { linesOf, orderLines, orders, type Order } from './records/orders.ts'
import { approve, askedRefund, completeOrder, keepRefund, payBack, refunds, updateOrder, type Refund } from './records/refunds.ts'
import { shops } from './records/shops.ts'
import { moneyOf, moveMoney } from './records/wallet.ts'
import { seed } from './seed/index.ts'
import { change } from './tables.ts'
import { testTables } from './testBackend.ts'

testTables()
beforeAll(() => change(seed))
afterEach(() => vi.useRealTimers())

const carrier = '顺丰速运'
const seller = () => shops.get(sale().order.shopId)?.userId ?? ''
function sale() {
  const order = orders.all().find(({ status }) => status === 40)
  const line = order && linesOf(order.id)[0]
  const [refund] = refunds.all()
  if (!line || !refund) throw new Error('The demo data has no order that was sent')
  return { order, line, refund }
}

/**
 * Creates a paid order. Each of its lines costs 10 yuan, and the postage is 8 yuan. `carriers` has the carrier of each line, or undefined if the
 * line wasn't sent. The buyer has requested a refund for the last line.
 */
function orderWithRefund(id: string, refundFields: Partial<Refund> = {}, carriers: (string | undefined)[] = [undefined], orderFields: Partial<Order> = {}): void {
  const { order, line, refund } = sale()
  change(() => {
    orders.put({ ...order, id, status: carriers.every(Boolean) ? 40 : 20, payment: carriers.length * 1000 + 800, postage: 800, ...orderFields })
    const last = carriers.length - 1
    for (const [place, logistics] of carriers.entries()) orderLines.put({ ...line, id: `${id} ${place}`, orderId: id, quantity: 1, logistics, refundId: place === last ? id : undefined })
    keepRefund({ ...refund, id, shopId: order.shopId, orderItemId: `${id} ${last}`, refundAmount: 1000, refundSts: '0', applyType: 1, ...refundFields }, '买家', '申请退款')
  })
}

test.each<[string, Parameters<typeof orderWithRefund>[1], days: number, state: string, (string | undefined)[]?, Partial<Order>?]>([
  ['is paid back', {}, 2, '9'],
  ['is approved if the goods have to be returned', { applyType: 2 }, 2, '5', [carrier]],
  ['is paid back if the goods to return were never sent', { applyType: 2 }, 2, '9'],
  ['is approved if the buyer has confirmed the receipt of goods that were not marked as sent', { applyType: 2 }, 2, '5', undefined, { status: 50 }],
  ['is paid back if the seller has sent only the other goods of a completed order', { applyType: 2 }, 2, '9', [carrier, undefined], { status: 50 }],
  ['is paid back if the seller has agreed', { refundSts: '7' }, 2, '9'],
  ['is paid back if the goods are on the way back', { applyType: 2, refundSts: '6' }, 10, '9', [carrier]],
  ['waits for the seller if the buyer has paid outside the app', {}, 2, '7', undefined, { payplatForm: undefined }],
])('after the deadline, a refund request %s', (id, refundFields, days, state, carriers, orderFields) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  orderWithRefund(id, refundFields, carriers, orderFields)
  const stateNow = () => change(() => askedRefund(id, seller())).refundSts
  vi.setSystemTime(Date.now() + days * 24 * 3600_000 - 5000)
  expect(stateNow()).toBe(refundFields?.refundSts ?? '0')
  vi.setSystemTime(Date.now() + 5000)
  expect(stateNow()).toBe(state)
})

test('an order counts as sent when the seller has sent some goods and agreed to refund the others', () => {
  orderWithRefund('partly sent', {}, [carrier, undefined])
  const stateNow = () => change(() => updateOrder({ id: 'partly sent' })).status
  expect(stateNow()).toBe(20)
  change(() => approve(refunds.get('partly sent') as Refund, '同意了申请'))
  expect(stateNow()).toBe(40)
})

test('refunded goods that were never sent are back in stock, even if the buyer has already completed the order', () => {
  const { productId, productSkuId } = sale().line
  const stock = () => (productSkuId ? skus.get(productSkuId) : goods.get(productId))?.stock ?? 0
  const before = stock()
  for (const id of ['unsent', 'received']) orderWithRefund(id)
  orderWithRefund('returned', { applyType: 2, logistics: carrier })
  orderWithRefund('agreed', { applyType: 2, refundSts: '7' }, undefined, { payplatForm: undefined })
  change(() => {
    for (const id of ['received', 'returned', 'agreed']) completeOrder(orders.get(id) as Order)
    for (const id of ['unsent', 'received', 'returned', 'agreed']) payBack(refunds.get(id) as Refund, '已转账')
  })
  expect(orders.get('unsent')).toMatchObject({ status: 60, earned: 0 })
  expect(refunds.get('received')?.refundAmount, 'with the postage').toBe(1800)
  expect(refunds.get('returned')?.refundAmount, 'the buyer had the goods').toBe(1000)
  expect(refunds.get('agreed')?.refundAmount, 'the seller had agreed to pay without a return').toBe(1800)
  expect(stock()).toBe(before + 3)
})

test.each([
  ['only the postage if everything was refunded after it was sent', [carrier], { status: 60, earned: 800 }],
  ['no money for unsent goods whose refund was agreed', [carrier, undefined], { status: 50, earned: 1800 }],
])('after the buyer confirms the receipt, the seller gets %s', (id, carriers, result) => {
  const before = moneyOf(seller())
  orderWithRefund(id, { refundSts: '7' }, carriers)
  change(() => completeOrder(orders.get(id) as Order))
  expect(orders.get(id)).toMatchObject(result)
  expect(moneyOf(seller()) - before).toBe(result.earned)
})

test('if the buyer has paid outside the app, neither the receipt nor a refund moves money in the app', () => {
  const before = moneyOf(seller())
  orderWithRefund('outside', { refundSts: '7' }, [carrier, carrier], { payplatForm: undefined })
  change(() => completeOrder(orders.get('outside') as Order))
  expect(refunds.get('outside')?.refundSts, 'the seller still has to pay').toBe('7')
  change(() => payBack(refunds.get('outside') as Refund, '已转账'))
  expect(moneyOf(seller())).toBe(before)
})

test('a seller who has already withdrawn the money owes it after a refund', () => {
  orderWithRefund('withdrawn', {}, [carrier])
  change(() => {
    completeOrder(orders.get('withdrawn') as Order)
    moveMoney(seller(), -moneyOf(seller()), 2, '提现')
    payBack(refunds.get('withdrawn') as Refund, '已转账')
  })
  expect(moneyOf(seller())).toBe(-1000)
})
