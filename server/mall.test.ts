// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { UserReceiveAddr } from '../src/api/address.ts'
import type { ProductCard, ProductComment } from '../src/api/goods.ts'
import type { CreateOrderReply, Order } from '../src/api/order.ts'
import type { OrderRefund } from '../src/api/refund.ts'
import type { LoginReply } from '../src/api/user.ts'
import { sumOf } from './records/checkout.ts'
import { testBackend } from './testBackend.ts'
import { get, logIn, post, tryAs, type Path } from './testing.ts'

const backend = testBackend()
let people = { buyer: '', stranger: '', guest: '' }
const addresses = { buyer: '', stranger: '' }
type Buyer = keyof typeof addresses

const request = <Data>(path: Path, fields: object = {}, who: Buyer = 'buyer') => post<Data>(backend, path, fields, people[who])
const call = async <Data>(path: Path, fields: object = {}, who: Buyer = 'buyer') => (await request<Data>(path, fields, who)).data
const address = { userName: '小林', mobile: '13000000000', adcode: '310104', address: '梧桐里1号', isDefault: 1 }

beforeAll(async () => {
  const [buyer, stranger] = [await logIn(backend, '13800000001'), await logIn(backend, '13000000000')]
  people = { buyer: buyer.token, stranger: stranger.token, guest: '' }
  for (const who of ['buyer', 'stranger'] as const) {
    await call('mall/userReceiveAddr/add', address, who)
    addresses[who] = (await call<UserReceiveAddr[]>('mall/userReceiveAddr/list', {}, who))[0]?.id ?? ''
  }
})

/** Orders goods that have no variants. `goods` contains the quantity of each product, by product name. */
async function order(goods: Record<string, number>, who: Buyer = 'buyer', remark = '') {
  const found = await Promise.all(Object.keys(goods).map((productName) => call<ProductCard[]>('mall/product/search', { productName })))
  const productList = Object.values(goods).map((quantity, place) => ({ productId: found[place]?.[0]?.id, quantity, remark }))
  return request<CreateOrderReply>('mall/order/createOrder', { shoppingId: addresses[who], productList }, who)
}
let made = 0
/** Creates an unpaid order. Its remark is unique, because for two equal requests the server would create only one order. */
const newOrder = async () => (await order({ 毛线球: 1 }, 'buyer', String(++made))).data.orderId ?? ''

const detail = (orderId: string) => call<Order>('mall/order/detail', { orderId })
const billFor = (orderId: string, token = people.buyer) =>
  get(backend, 'mall/payInfo/pay', { orderId, payplatForm: '1' }, token) as Promise<unknown> as Promise<{ retDesc?: string; subject: string; amount: number; notifyUrl: string }>
const notify = async (url: string) => (await fetch(url, { method: 'POST' })).status
const pay = async (orderId: string) => notify((await billFor(orderId)).notifyUrl)

const soap = { productId: 'soap', price: 5000, quantity: 2, postage: 800, noPostage: 10_000 }
test.each([
  ['free if the goods cost at least the minimum amount', [soap], 0, 10_000],
  ['charged for each piece below the minimum amount', [{ ...soap, price: 4999 }], 1600, 11_598],
  ['always charged if there is no minimum amount', [{ ...soap, noPostage: null }], 1600, 11_600],
  ['charged only for the first of several variants', [{ ...soap, price: 1000 }, { ...soap, price: 990, quantity: 3 }], 1600, 6570],
  ['charged separately for each product', [soap, { ...soap, productId: 'comb', price: 1990, quantity: 1 }], 800, 12_790],
])('shipping costs are correct: %s', (_, lines, postage, payment) => {
  expect(sumOf(lines)).toEqual({ postage, payment })
})

test('the last piece is sold once, and can be bought again after a cancellation', async () => {
  const last = { 老年犬关节护理粮: 1 }
  const both = await Promise.all([order(last, 'buyer'), order(last, 'stranger')])
  expect(both.map(({ retDesc }) => retDesc).sort()).toEqual(['', '“老年犬关节护理粮”库存不足'])
  const [winner, loser] = both[0]?.retDesc ? (['stranger', 'buyer'] as const) : (['buyer', 'stranger'] as const)
  const orderId = both.find(({ retDesc }) => !retDesc)?.data.orderId
  // If the response is lost, the buyer may cancel again. The second request must not return the goods to the stock once more.
  await call('mall/order/cancel', { orderId }, winner)
  await call('mall/order/cancel', { orderId }, winner)
  expect((await order({ 老年犬关节护理粮: 2 }, loser)).retDesc).toBe('“老年犬关节护理粮”库存不足')
  expect((await order(last, loser)).retDesc).toBe('')
})

test('sending the same order twice creates one order, unless the first is already paid', async () => {
  const wanted = { 毛线球: 2, 圆头小剪刀: 1 }
  const { data: first } = await order(wanted)
  expect(first).toEqual({ orderMergedId: expect.any(String) as string, money: 65.6 })
  expect((await order(wanted)).data).toEqual(first)

  const { subject, amount, notifyUrl } = await billFor(first.orderMergedId ?? '')
  expect(subject).toBe('毛线球三个装等3件商品')
  expect(amount).toBe(65.6)
  expect(await notify(notifyUrl)).toBe(200)
  expect(await notify(notifyUrl), 'paid twice').toBe(400)
  const paid = await call<Order[]>('mall/order/userList', { status: 20 })
  expect(paid.slice(0, 2).map(({ payment }) => payment)).toEqual([18, 47.6])
  const { data: second } = await order(wanted)
  expect(second.orderMergedId).not.toBe(first.orderMergedId)

  await call('mall/userReceiveAddr/update', { ...address, id: addresses.buyer, address: '梧桐里2号' })
  await order(wanted)
  const made = await call<Order[]>('mall/order/userList', { status: 10 })
  expect(made.map(({ shopping }) => shopping?.address).slice(0, 4), 'the same goods with a changed address are a new order').toEqual(['梧桐里2号', '梧桐里2号', '梧桐里1号', '梧桐里1号'])
})

test('only the buyer can pay an order, and only until it is cancelled', async () => {
  const orderId = await newOrder()
  expect((await billFor(orderId, people.stranger)).retDesc).toBe('没有需要付款的订单')
  const sheet = await billFor(orderId)
  await call('mall/order/cancel', { orderId })
  expect(await notify(sheet.notifyUrl)).toBe(400)
  expect((await billFor(orderId)).retDesc).toBe('没有需要付款的订单')
  expect(await detail(orderId)).toMatchObject({ status: 0 })
})

test('the server does not accept prices, variants or quantities that are wrong', async () => {
  const newcomer = await logIn(backend, '13000000001')
  const hasOrder = async (token: string) => (await post<Pick<LoginReply, 'userInfo'>>(backend, '/user/getUserInfo', {}, token)).data.userInfo.hasOrder
  expect(await hasOrder(people.buyer)).toBe(1)
  expect(await hasOrder(newcomer.token)).toBe(0)
  expect(newcomer.hasOrder).toBe(0)
  const [bed] = await call<ProductCard[]>('mall/product/search', { productName: '可拆洗圆窝' })
  const line = { productId: bed?.id, quantity: 1, price: 0.01 }
  const tries = [line, { ...line, productSkuId: 'another' }, { ...line, quantity: -1 }, { ...line, quantity: 0.5 }, { ...line, productId: '' }]
  const replies = await Promise.all(tries.map((each) => request('mall/order/createOrder', { shoppingId: addresses.buyer, productList: [each] })))
  const changed = '“可拆洗圆窝”的规格已变化，请重新选择'
  expect(replies.map(({ retDesc }) => retDesc)).toEqual([changed, changed, '请填写正确的数量', '请填写正确的数量', '该商品已下架'])
})

const refundForm = { applyType: 1, buyerMsg: '商品破损', buyerRemark: '散开了', photoFiles: '[]' }
async function newLine() {
  const orderId = await newOrder()
  await pay(orderId)
  await call('mall/order/receipt', { orderId })
  return (await detail(orderId)).orderItem[0]?.id ?? ''
}
async function newRefund() {
  const orderItemId = await newLine()
  await call('mall/orderRefund/add', { ...refundForm, orderItemId })
  return (await call<OrderRefund[]>('mall/orderRefund/myList'))[0]?.id ?? ''
}
const refundInState = async (state: string) => (await call<OrderRefund[]>('mall/orderRefund/myList', { pageSize: 100 })).find(({ refundSts }) => refundSts === state)

test('a purchase has one refund request, which can be repeated after a refusal', async () => {
  const id = await newRefund()
  const { orderItemId } = await call<OrderRefund>('mall/orderRefund/detail', { id })
  const again = { ...refundForm, orderItemId }
  expect((await request('mall/orderRefund/add', { ...again, applyType: 2 })).retDesc).toBe('该商品已申请过售后')
  await call('mall/orderRefund/cancel', { id })
  await call('mall/orderRefund/add', again)
  expect((await call<OrderRefund[]>('mall/orderRefund/myList'))[0]).toMatchObject({ orderItemId, refundSts: '0' })

  const refused = await refundInState('2')
  await call('mall/orderRefund/add', { ...refundForm, orderItemId: refused?.orderItemId })
  expect(await call('mall/orderRefund/detail', { id: refused?.id })).toMatchObject({ refundSts: '0', refuseReason: '', buyerRemark: '散开了' })
  expect((await call<unknown[]>('mall/orderRefundLog/list', { id: refused?.id })).length).toBe(3)
})

test('a second comment on the same purchase replaces the first', async () => {
  const [orderItemId, [toy]] = [await newLine(), await call<ProductCard[]>('mall/product/search', { productName: '毛线球' })]
  for (const content of ['很好', '还是很好', ' ']) await call('mall/productComment/add', { orderItemId, content })
  const comments = await call<ProductComment[]>('mall/productComment/byProductIdList', { id: toy?.id })
  const texts = comments.map(({ content }) => content)
  expect(texts[0]).toBe('还是很好')
  expect(texts).not.toContain('很好')
})

async function newAddress() {
  await call('mall/userReceiveAddr/add', { ...address, isDefault: 0 })
  return (await call<UserReceiveAddr[]>('mall/userReceiveAddr/list'))[1]?.id
}

const missing = { address: '该收货地址不存在', order: '该订单不存在', refund: '该售后申请不存在' }
test.each<[Path, () => object | Promise<object>, string]>([
  ['mall/userReceiveAddr/update', () => ({ ...address, id: addresses.buyer }), missing.address],
  ['mall/order/createOrder', async () => ({ shoppingId: addresses.buyer, productList: [{ productId: (await call<ProductCard[]>('mall/product/search', { productName: '毛线球' }))[0]?.id, quantity: 1 }] }), missing.address],
  ['mall/order/detail', async () => ({ orderId: await newOrder() }), missing.order],
  ['mall/order/cancel', async () => ({ orderId: await newOrder() }), missing.order],
  ['mall/order/receipt', async () => ({ orderId: (await call<Order[]>('mall/order/userList', { status: 40 }))[0]?.id }), missing.order],
  ['mall/productComment/add', async () => ({ orderItemId: await newLine(), content: '很好' }), missing.order],
  ['mall/orderRefund/add', async () => ({ ...refundForm, orderItemId: await newLine() }), missing.order],
  ['mall/orderRefund/detail', async () => ({ id: await newRefund() }), missing.refund],
  ['mall/orderRefundLog/list', async () => ({ id: await newRefund() }), missing.refund],
  ['mall/orderRefund/cancel', async () => ({ id: await newRefund() }), missing.refund],
  ['mall/orderRefund/userAddLogistics', async () => ({ id: (await refundInState('5'))?.id, logistics: '韵达快递', logisticsNum: '1' }), missing.refund],
  ['mall/userReceiveAddr/delete', async () => ({ ids: await newAddress() }), missing.address],
])('%s works only for the owner of the record', async (path, prepare, stranger) => {
  const fields = await prepare()
  expect(await tryAs(people, (token) => post(backend, path, fields, token))).toEqual({ buyer: 'ok', stranger, guest: '登录已失效，请重新登录' })
})
