// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { goods, skus } from './records/goods.ts'
import { orderLines, orders } from './records/orders.ts'
import { keepRefund, refunds, refundsAt } from './records/refunds.ts'
import { seed } from './seed/index.ts'
import { change } from './tables.ts'
import { testTables } from './testBackend.ts'

testTables()

test('a refund request is approved and paid back if the seller does nothing for two days', () => {
  change(seed)
  const asked = refunds.all().find(({ refundSts, orderItemId }) => refundSts === '0' && !orderLines.get(orderItemId)?.logistics)
  if (!asked) throw new Error('No refund waits for an answer')
  const { orderId, productId, productSkuId, quantity } = orderLines.get(asked.orderItemId) ?? { orderId: '', productId: '', productSkuId: '', quantity: 0 }
  const stock = () => (productSkuId ? skus.get(productSkuId) : goods.get(productId))?.stock ?? 0
  const before = stock()
  change(() => {
    keepRefund({ ...asked, id: 'with goods', applyType: 2 }, '买家', '申请退货退款')
    keepRefund({ ...asked, id: 'agreed', refundSts: '7' }, '商家', '同意了申请')
    const line = orderLines.get(asked.orderItemId)
    const order = orders.get(orderId)
    if (!line || !order) throw new Error('The refund has no order')
    orders.put({ ...order, id: 'cash', payplatForm: undefined })
    orderLines.put({ ...line, id: 'cash', orderId: 'cash' })
    keepRefund({ ...asked, id: 'cash', orderItemId: 'cash' }, '买家', '申请仅退款')
  })
  const states = () => change(() => refundsAt(asked.shopId)).filter(({ id }) => [asked.id, 'with goods', 'agreed', 'cash'].includes(id)).map(({ refundSts }) => refundSts)

  expect(states()).toEqual(['0', '0', '7', '0'])
  vi.setSystemTime(Date.now() + 48 * 3600_000)
  expect(states(), 'only a payment within the app can be returned automatically').toEqual(['9', '5', '9', '7'])
  expect(orders.get(orderId)?.status).toBe(60)
  expect(stock()).toBe(before + quantity)
  vi.useRealTimers()
})
