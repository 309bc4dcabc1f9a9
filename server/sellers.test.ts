// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { Regeocode } from '../src/api/address.ts'
import type { CategoryGroup, Product, ProductSku } from '../src/api/goods.ts'
import type { CreateOrderReply, Order } from '../src/api/order.ts'
import type { OrderRefund, OrderRefundLog } from '../src/api/refund.ts'
import type { ShopInfo } from '../src/api/shop.ts'
import type { ShopProduct, ShopProductRow } from '../src/api/shopGoods.ts'
import type { LoginReply } from '../src/api/user.ts'
import type { UserWallet } from '../src/api/wallet.ts'
import { names, type Name } from './seed/names.ts'
import { testBackend } from './testBackend.ts'
import { get, logIn, post, addAddress, tryAs, type Path } from './testing.ts'

const backend = testBackend()
/** The tokens of the users. The seller comes first, because `tryAs` needs this order. */
let people = { seller: '', rival: '', buyer: '', stranger: '', guest: '' }
type Person = keyof typeof people

const request = <Data>(path: Path, fields: object = {}, who: Person = 'seller') => post<Data>(backend, path, fields, people[who])
const call = async <Data>(path: Path, fields: object = {}, who: Person = 'seller') => (await request<Data>(path, fields, who)).data
const logInAs = (name: Name) => logIn(backend, `138000000${String(names.indexOf(name) + 1).padStart(2, '0')}`)
let shop: ShopInfo
/** The id of the buyer's delivery address. */
let addressId: string

beforeAll(async () => {
  const [seller, rival, buyer, stranger] = [await logInAs('doudou'), await logInAs('kiki'), await logIn(backend, '13000000000'), await logInAs('linxia')]
  people = { seller: seller.token, rival: rival.token, buyer: buyer.token, stranger: stranger.token, guest: '' }
  shop = await call('mall/shopInfo/getUpdateDetail', { id: seller.shopInfo?.id })
  addressId = await addAddress(buyer)
})

const shopOf = async (who: Person) => (await get<Pick<LoginReply, 'shopInfo'>>(backend, '/user/getUserInfo', {}, people[who])).data.shopInfo

test('a user can apply for one shop, which is hidden until it is approved', async () => {
  expect(await shopOf('buyer')).toBeUndefined()
  const form = { ...shop, shopName: '阿福手作', imgUrlList: [{ type: 5, mediaUrl: shop.shopLogo }] }
  const made = await call<ShopInfo>('mall/shopInfo/applyShop', form, 'buyer')
  expect(made).toMatchObject({ shopStatus: -1, shopName: '阿福手作', shopPhotosList: form.imgUrlList })
  expect(await shopOf('buyer')).toEqual(made)
  expect((await request('mall/shopInfo/getPortalShopInfo', { id: made.id })).retDesc).toBe('该店铺不存在或已关闭')
  expect(await call('mall/shopInfo/applyShop', form, 'buyer')).toMatchObject({ id: made.id })
  expect((await request('mall/shopInfo/applyShop', form)).retDesc).toBe('您已经开过店铺了')
})

test.each([
  ['a place in a city', '120.148,30.246', '浙江省杭州市西湖区西湖', { province: '浙江省', city: '杭州市', district: '西湖区', adcode: '330106' }],
  ['a point in a city that is also a province', '121.441,31.2', '上海市徐汇区徐家汇公园附近', { province: '上海市', city: [], district: '徐汇区', adcode: '310104' }],
])('the map returns the district of %s', async (_, location, formatted_address, addressComponent) => {
  const reply = await fetch(`${backend.address}/api/amap/v3/geocode/regeo?key=0&location=${location}`)
  expect(((await reply.json()) as { regeocode: Regeocode }).regeocode).toEqual({ formatted_address, addressComponent })
})

/** Creates a spec, such as "size", with values, such as "small" and "large". Returns the ids of the spec and the values. */
async function newSpec(name: string, ...values: string[]) {
  const groupKeyId = await call<string>('mall/productGroupKey/addMy', { name })
  const ids: string[] = []
  for (const value of values) ids.push(await call<string>('mall/productGroupVal/addMy', { groupKeyId, name: value }))
  return { id: groupKeyId, values: ids }
}

const picture = { type: 'img', mediaUrl: '/world/good-bones.webp', smallUrl: '/world/good-bones.webp', width: 900, height: 900 }
async function newGoods(fields: object = {}) {
  const [{ list: [category] = [] } = {}] = await call<CategoryGroup[]>('mall/category/groupList')
  const plain = { name: '手工鸡肉条', categoryId: category?.id, detail: '<p>早上烤的</p>', postage: '6', price: '19.9', stock: '5', originalPrice: '', isRecommend: 0, status: 1 }
  const { retDesc } = await request('mall/product/add', { ...plain, subimages: JSON.stringify([picture]), ...fields })
  if (retDesc) throw new Error(retDesc)
  const [latest] = await call<ShopProductRow[]>('mall/product/myProductList', { status: '' })
  return latest?.id ?? ''
}
const edited = (id: string) => call<ShopProduct & { subimages: string }>('mall/product/getByIdDeta', { id })
const offerOf = (id: string) => get<Product>(backend, 'mall/product/getById', { id })

test('edited goods are updated for buyers, and their remaining variants keep their ids', async () => {
  const [size, taste] = [await newSpec('大小', '小', '大'), await newSpec('味道', '原味', '南瓜')]
  const row = (spec: typeof size, other: typeof size, first: number, second: number, price: string) =>
    ({ groupKeyId: `${spec.id}_${other.id}`, groupValId: `${spec.values[first]}_${other.values[second]}`, price, stock: '3', originalPrice: '' })
  const id = await newGoods({ skuList: [row(size, taste, 0, 0, '12'), row(size, taste, 0, 1, '9.9'), row(size, taste, 1, 0, '15')] })
  const skus = () => call<ProductSku[]>('mall/productSku/getBySkuKeyIdList', { productId: id })
  const before = await skus()
  expect(before.map(({ groupSpace }) => groupSpace)).toEqual(['大小:小;味道:原味', '大小:小;味道:南瓜', '大小:大;味道:原味'])
  expect((await offerOf(id)).data).toMatchObject({ price: 9.9, stock: 9, totalSales: 0 })

  // The edited goods have the two specs in reverse order, and a new variant in place of one of the old variants.
  const skuList = [row(taste, size, 1, 1, '20'), row(taste, size, 0, 1, '16'), row(taste, size, 0, 0, '12')]
  const { retDesc } = await request('mall/product/update', { ...(await edited(id)), name: '手工鸡肉干', totalSales: 99, skuList })
  expect(retDesc).toBe('')
  const after = await skus()
  expect(after.map(({ groupSpace, price }) => [groupSpace, price])).toEqual([['味道:南瓜;大小:大', 20], ['味道:原味;大小:大', 16], ['味道:原味;大小:小', 12]])
  expect(after.map((sku) => before.findIndex((known) => known.id === sku.id))).toEqual([-1, 2, 0])
  expect((await offerOf(id)).data).toMatchObject({ name: '手工鸡肉干', price: 12, totalSales: 0 })

  await request('mall/product/update', { ...(await edited(id)), skuList: [], price: 8, stock: 2 })
  expect(await skus()).toEqual([])
  expect((await offerOf(id)).data.price).toBe(8)
  await call('mall/product/upStatus', { id, status: 2 })
  expect((await offerOf(id)).retDesc).toBe('“手工鸡肉干”已下架')
  expect(await call('mall/product/search', { productName: '手工鸡肉干' })).toEqual([])
  expect((await call<ShopProductRow[]>('mall/product/myProductList', { status: '2' }))[0]).toMatchObject({ id, stock: 2 })
  await call('mall/product/upStatus', { id, status: 3 })
  expect((await request('mall/product/upStatus', { id, status: 1 })).retDesc).toBe('该商品不存在')
})

test('goods can have 8000 variants', async () => {
  const names = Array.from({ length: 20 }, (_, place) => `第${place}种`)
  const [one, two, three] = [await newSpec('颜色一', ...names), await newSpec('颜色二', ...names), await newSpec('颜色三', ...names)]
  const groupKeyId = [one, two, three].map(({ id }) => id).join('_')
  const skuList = one.values.flatMap((first) => two.values.flatMap((second) => three.values.map((third) => ({ groupKeyId, groupValId: `${first}_${second}_${third}`, price: 1, stock: 1 }))))
  expect((await offerOf(await newGoods({ skuList }))).data.stock).toBe(8000)
})

test('saving new goods twice creates them once', async () => {
  const { id, values } = await newSpec('形状', '圆', '方')
  const kinds = (count: number) => ({ name: '小饼干', skuList: values.slice(0, count).map((groupValId) => ({ groupKeyId: id, groupValId, price: 9, stock: 1 })) })
  const first = await newGoods(kinds(2))
  expect(await newGoods(kinds(2))).toBe(first)
  expect(await newGoods(kinds(1))).not.toBe(first)
})

test.each<[string, object, string]>([
  ['a price below zero', { price: '-1' }, '请输入正确的售价'],
  ['a fractional stock', { stock: '0.5' }, '请输入正确的库存'],
  ['no picture', { subimages: '[]' }, '请添加图片'],
  ['an unknown category', { categoryId: 'x' }, '请选择商品分类'],
  ['specs of another seller', { skuList: [{ groupKeyId: '1', groupValId: '1', price: 1, stock: 1 }] }, '商品规格有误，请重新设置'],
])('goods with %s are refused', async (_, fields, refusal) => {
  await expect(newGoods(fields)).rejects.toThrow(refusal)
})

test('the name of a spec cannot contain separators', async () => {
  expect((await request('mall/productGroupKey/addMy', { name: '图案:狗' })).retDesc).toBe('不能含有特殊字符')
})

/** Creates an unpaid order of the buyer. Without a `productId`, creates new goods first and orders those. */
async function newOrder(quantity = 1, productId?: string) {
  const goodsId = productId ?? (await newGoods())
  const { orderId = '' } = await call<CreateOrderReply>('mall/order/createOrder', { shoppingId: addressId, productList: [{ productId: goodsId, quantity }] }, 'buyer')
  return { orderId, goodsId }
}
async function pay(orderId: string, payplatForm = '1') {
  const bill = (await get(backend, 'mall/payInfo/pay', { orderId, payplatForm }, people.buyer)) as unknown as { notifyUrl: string }
  return (await fetch(bill.notifyUrl, { method: 'POST' })).status
}
async function paidOrder() {
  const { orderId } = await newOrder()
  await pay(orderId)
  return orderId
}
const orderOf = (orderId: string) => call<Order>('mall/order/detail', { orderId }, 'buyer')
const parcelOf = async (orderId: string) => ({ orderId, orderItem: (await orderOf(orderId)).orderItem.map(({ id }) => id), logistics: '顺丰速运', logisticsNum: 'SF1' })
const newAddress = { userName: '小何', mobile: '13000000001', adcode: '330106', address: '湖边2号', regions: '[]' }

test('an order can be paid, shipped, received and commented on, and the seller gets the money', async () => {
  const money = async () => (await call<UserWallet>('/userWallet/getUserInfo')).catMoney
  const had = await money()
  const { orderId, goodsId } = await newOrder(2)
  const { orderNo, userName } = await orderOf(orderId)
  expect(await call('mall/orderShop/list', { status: 10, keyWords: orderNo.slice(4) })).toMatchObject([{ id: orderId, payment: 51.8, userName }])
  expect((await request('mall/orderShop/send', await parcelOf(orderId))).retDesc).toBe('该订单不能发货')
  await call('mall/shopping/upUserShopping', { ...newAddress, orderId })
  expect((await orderOf(orderId)).shopping).toMatchObject({ userName: '小何', province: '浙江省', city: '杭州市', district: '西湖区' })
  expect(await pay(orderId)).toBe(200)
  expect((await offerOf(goodsId)).data).toMatchObject({ stock: 3, totalSales: 2 })

  await call('mall/orderShop/upRemark', { orderId, remark: '多放一包试吃' })
  expect((await request('mall/orderShop/send', { ...(await parcelOf(orderId)), logisticsNum: '' })).retDesc).toBe('请输入物流单号')
  await call('mall/orderShop/send', await parcelOf(orderId))
  expect(await orderOf(orderId)).toMatchObject({ status: 40, logistics: '顺丰速运', remark: '', orderItem: [{ logisticsNum: 'SF1' }] })
  expect((await request('mall/shopping/upUserShopping', { ...newAddress, orderId })).retDesc).toBe('该订单不能修改地址')

  await call('mall/order/receipt', { orderId }, 'buyer')
  await call('mall/productComment/add', { orderItemId: (await orderOf(orderId)).orderItem[0]?.id, content: '一包就没了' }, 'buyer')
  expect(await call('mall/orderShop/detail', { id: orderId })).toMatchObject({ status: 50, remark: '多放一包试吃' })
  expect((await offerOf(goodsId)).data.commentCount).toBe(1)

  expect(await money()).toBeCloseTo(had + 51.8)
  const refund = await newRefund(1, orderId)
  await call('mall/orderShop/agreeRefund', refund)
  await call('mall/orderShop/refundUser', refund)
  expect(await money()).toBeCloseTo(had + 12)
})

test('the seller gets the money for every payment method', async () => {
  const { catMoney } = await call<UserWallet>('/userWallet/getUserInfo')
  const { orderId } = await newOrder()
  await pay(orderId, '0')
  await call('mall/order/receipt', { orderId }, 'buyer')
  expect((await call<UserWallet>('/userWallet/getUserInfo')).catMoney).toBeGreaterThan(catMoney)
})

test('an order that was paid offline cannot be paid again', async () => {
  const { orderId, goodsId } = await newOrder()
  await call('mall/orderShop/offlinePay', { id: orderId })
  expect(await orderOf(orderId)).toMatchObject({ status: 20 })
  expect((await offerOf(goodsId)).data.totalSales).toBe(1)
  expect((await get(backend, 'mall/payInfo/pay', { orderId }, people.buyer)).retDesc).toBe('没有需要付款的订单')
})

/** Requests a refund as the buyer. With `applyType` 2 the buyer has to return the goods. `place` is the index of the line in the order. */
async function newRefund(applyType: 1 | 2, orderId?: string, place = 0) {
  const line = (await orderOf(orderId ?? (await paidOrder()))).orderItem[place]
  await call('mall/orderRefund/add', { orderItemId: line?.id, applyType, buyerMsg: '不想要了', buyerRemark: '它不爱吃', photoFiles: '[]' }, 'buyer')
  return { id: (await call<OrderRefund[]>('mall/orderRefund/myList', {}, 'buyer'))[0]?.id }
}
async function returnedRefund() {
  const orderId = await paidOrder()
  await call('mall/orderShop/send', await parcelOf(orderId))
  const refund = await newRefund(2, orderId)
  await call('mall/orderShop/agreeRefund', refund)
  await call('mall/orderRefund/userAddLogistics', { ...refund, logistics: '韵达快递', logisticsNum: 'YD1' }, 'buyer')
  return refund
}
async function agreedRefund() {
  const refund = await newRefund(1)
  await call('mall/orderShop/agreeRefund', refund)
  return refund
}
const stateOf = async (refund: object) => (await call<OrderRefund>('mall/orderRefund/detail', refund, 'buyer')).refundSts

test('goods can be returned for a refund, even after a first refusal', async () => {
  const orderId = await paidOrder()
  await call('mall/orderShop/send', await parcelOf(orderId))
  const refund = await newRefund(2, orderId)
  expect((await request('mall/orderShop/refuseRefund', refund)).retDesc).toBe('请填写拒绝理由')
  await call('mall/orderShop/refuseRefund', { ...refund, remark: '拆开了' })
  expect(await call('mall/orderRefund/detail', refund, 'buyer')).toMatchObject({ refundSts: '2', refuseReason: '拆开了' })
  expect((await request('mall/orderShop/agreeRefund', refund)).retDesc).toBe('该申请的状态已变化，请返回查看')

  expect(await newRefund(2, orderId)).toEqual(refund)
  await call('mall/orderShop/agreeRefund', refund)
  expect(await stateOf(refund)).toBe('5')
  const parcel = { ...refund, logistics: '韵达快递', logisticsNum: 'YD1' }
  // If the response is lost, the buyer may send the tracking number again. The second request must succeed, too.
  for (let sent = 0; sent < 2; sent++) await call('mall/orderRefund/userAddLogistics', parcel, 'buyer')
  expect((await request('mall/orderRefund/userAddLogistics', { ...parcel, logisticsNum: 'YD2' }, 'buyer')).retDesc).toBe('该申请不需要退货')
  const { orderNo } = await orderOf(orderId)
  expect(await call('mall/orderShop/refundList', { keyword: orderNo, refundSts: '6' })).toMatchObject([{ ...refund, logisticsNum: 'YD1' }])
  await call('mall/orderShop/confirmReceipt', refund)
  await call('mall/orderShop/refundUser', refund)
  expect(await stateOf(refund)).toBe('9')
  expect((await orderOf(orderId)).status).toBe(60)
  const log = (who: Person) => call<OrderRefundLog[]>('mall/orderRefundLog/list', refund, who)
  expect((await log('buyer')).map(({ objType }) => objType).join('')).toBe('买家商家买家商家买家商家商家')
  expect(await log('seller')).toEqual(await log('buyer'))
})

test('an order cannot be shipped while the buyer waits for a refund', async () => {
  const goods = [await newGoods({ name: '手工鸭肉条' }), await newGoods()]
  const productList = goods.map((productId) => ({ productId, quantity: 2 }))
  const { orderId = '', money } = await call<CreateOrderReply>('mall/order/createOrder', { shoppingId: addressId, productList }, 'buyer')
  await pay(orderId)
  const refusal = async () => (await request('mall/orderShop/send', await parcelOf(orderId))).retDesc
  const amounts: number[] = []
  for (const place of goods.keys()) {
    const refund = await newRefund(1, orderId, place)
    expect(await refusal()).toBe('买家申请了退款，请先处理再发货')
    amounts.push(Number((await call<OrderRefund>('mall/orderShop/refundDetail', refund)).refundAmount))
    await call('mall/orderShop/agreeRefund', refund)
    if (place) expect(await refusal(), 'the whole order is refunded').toBe('商品都已同意退款，不用再发货')
    await call('mall/orderShop/refundUser', refund)
  }
  expect(money).toBe(103.6)
  expect(amounts).toEqual([39.8, 63.8])
  expect((await offerOf(goods[0] ?? '')).data.stock).toBe(5)
  expect((await orderOf(orderId)).status).toBe(60)
})

const missing = { refund: '该售后申请不存在', order: '该订单不存在', goods: '该商品不存在', spec: '该规格不存在' }
test.each<[Path, () => object | Promise<object>, string]>([
  ['mall/shopInfo/update', () => ({ ...shop, intro: '猫也识字' }), '只能修改自己的店铺'],
  ['mall/product/getByIdDeta', async () => ({ id: await newGoods() }), missing.goods],
  ['mall/product/update', async () => edited(await newGoods()), missing.goods],
  ['mall/product/upStatus', async () => ({ id: await newGoods(), status: 2 }), missing.goods],
  ['mall/productGroupVal/getByKeyIdList', async () => newSpec('产地'), missing.spec],
  ['mall/productGroupVal/addMy', async () => ({ groupKeyId: (await newSpec('包装')).id, name: '纸袋' }), missing.spec],
  ['mall/orderShop/detail', async () => ({ id: (await newOrder()).orderId }), missing.order],
  ['mall/orderShop/upRemark', async () => ({ orderId: (await newOrder()).orderId, remark: '急' }), missing.order],
  ['mall/orderShop/offlinePay', async () => ({ id: (await newOrder()).orderId }), missing.order],
  ['mall/orderShop/send', async () => parcelOf(await paidOrder()), missing.order],
  ['mall/shopping/upUserShopping', async () => ({ ...newAddress, orderId: await paidOrder() }), missing.order],
  ['mall/orderShop/refundDetail', () => newRefund(1), missing.refund],
  ['mall/orderShop/agreeRefund', () => newRefund(1), missing.refund],
  ['mall/orderShop/refuseRefund', async () => ({ ...(await newRefund(1)), remark: '拆开了' }), missing.refund],
  ['mall/orderShop/confirmReceipt', returnedRefund, missing.refund],
  ['mall/orderShop/refundUser', agreedRefund, missing.refund],
])('%s works only for the seller', async (path, prepare, refusal) => {
  const fields = await prepare()
  const results = await tryAs(people, (token) => post(backend, path, fields, token))
  expect(results).toEqual({ seller: 'ok', rival: refusal, buyer: refusal, stranger: refusal, guest: '登录已失效，请重新登录' })
})
