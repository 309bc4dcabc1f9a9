import type { Page } from '@playwright/test'
import { get, logIn, addAddress } from '../server/testing'
import type { Product, ProductCard, ProductSku } from '../src/api/goods'
import type { CreateOrderReply, Order } from '../src/api/order'
import { type Backend, button, delayRequests, dialog, expect, expectRoute, fillAddress, logInOnPage, loseResponse, openRoute, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const home = '四川省成都市锦江区梧桐里12号'

/** Logs a new buyer in. Returns three goods without variants, each from a different shop, and functions that send the buyer's requests. */
async function start(page: Page, backend: Backend, mobile: string, hasAddress = true) {
  const buyer = await startLoggedIn(page, backend, mobile)
  const { call } = buyer
  const goods: Product[] = []
  for (const { id } of await call<ProductCard[]>('mall/product/homeRecommend', { pageNo: 1, pageSize: 60 })) {
    const kinds = await call<ProductSku[]>('mall/productSku/getBySkuKeyIdList', { productId: id })
    const { data: each } = await get<Product>(backend, 'mall/product/getById', { id })
    if (!kinds.length && each.stock > 9 && goods.every(({ shopId }) => shopId !== each.shopId)) goods.push(each)
    if (goods.length === 3) break
  }
  if (hasAddress) await addAddress(buyer)
  return { goods, call, orders: () => call<Order[]>('mall/order/userList', { status: -1, pageNo: 1 }) }
}

async function buyAtOnce(page: Page, goods?: Product) {
  await page.goto(`/#/pagesSub/mall/goodsdetail/goodsdetail?goodId=${goods?.id}`)
  await button(page, '立即购买').tap()
  await tapInDialog(page, '立即购买')
  await tapInDialog(page, '确定')
  await expectRoute(page, 'pagesSub/mall/order/create')
}

test('goods of two shops can be ordered together, and only once', async ({ page, backend }) => {
  const { goods, orders } = await start(page, backend, '13944450001')
  for (const { id } of goods.slice(0, 3)) {
    await page.goto(`/#/pagesSub/mall/goodsdetail/goodsdetail?goodId=${id}`)
    await button(page, '加入购物车').tap()
    await tapInDialog(page, '确定')
    await expect(toast(page)).toContainText('添加成功')
  }
  await button(page, '购物车').tap()
  const lines = shown(page).locator('.cart-line')
  await expect(lines).toHaveCount(3)
  await lines.first().getByRole('button', { name: '删除' }).tap()
  await tapInDialog(page, '确定')
  await lines.first().getByRole('button', { name: '增加' }).tap()
  await shown(page).getByRole('checkbox', { name: '已选(0)' }).tap()
  await expect(shown(page)).toContainText('已选(2)')
  const other = await page.context().newPage()
  await other.goto('/#/pagesSub/mall/cart/cart')
  await shown(other).getByRole('checkbox', { name: '已选(0)' }).tap()
  for (const window of [other, page]) {
    await button(window, '结算').tap()
    await expect(shown(window)).toContainText(home)
  }

  // If the user taps the button on the previous page twice, the second tap can hit this button. This second tap must not submit the order.
  const isTaken = await button(page, '提交订单').evaluate((submit) => submit.dispatchEvent(new PointerEvent('click', { pointerType: 'mouse', detail: 2, bubbles: true, cancelable: true })))
  expect(isTaken).toBe(false)
  const sum = (await shown(page).locator('.foot-sum .price').textContent()) ?? ''
  await button(page, '提交订单').evaluate((submit: HTMLElement) => [submit, submit].forEach((each) => each.click()))
  await expect(page.getByRole('dialog')).toContainText(sum)
  await tapInDialog(page, '确认支付')
  await expectRoute(page, 'pagesSub/mall/order/list')
  await expect(shown(page).getByRole('article')).toHaveText([/已付款/, /已付款/])
  const made = await orders()
  expect(made).toHaveLength(2)
  expect(made.reduce((all, { payment }) => all + Number(payment), 0)).toBeCloseTo(Number(sum.slice(1)), 5)
  await page.goBack()
  await expect(shown(page)).toContainText('购物车空空如也')
  await button(other, '提交订单').tap()
  await expect(shown(other)).toContainText('购物车空空如也')
  expect(await orders()).toHaveLength(2)
})

test('the goods that the demo user has in the cart can be bought', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/pagesSub/mall/cart/cart')
  const lines = shown(page).locator('.cart-line')
  await expect(lines).toHaveCount(3)
  await lines.first().getByRole('button', { name: '删除' }).tap()
  await tapInDialog(page, '确定')
  await shown(page).getByRole('checkbox', { name: '已选(0)' }).tap()
  await button(page, '结算').tap()
  await expectRoute(page, 'pagesSub/mall/order/create')
  await expect(shown(page)).toContainText('原木/大号')
  await button(page, '提交订单').tap()
  await tapInDialog(page, '确认支付')
  await expectRoute(page, 'pagesSub/mall/order/success')
  await page.reload()
  await page.goto('/#/pagesSub/mall/cart/cart')
  await expect(shown(page)).toContainText('购物车空空如也')
})

test('a buyer without an address can add one while ordering', async ({ page, backend }) => {
  const mobile = '13944450005'
  const { goods, call } = await start(page, backend, mobile, false)
  await buyAtOnce(page, goods[0])
  await button(page, '提交订单').tap()
  await expect(toast(page)).toContainText('请选择收货地址')
  await button(page, '选择收货地址').tap()
  await button(page, '立即新建').tap()
  await shown(page).getByRole('textbox', { name: '收货人' }).fill('阿福')
  await shown(page).getByRole('textbox', { name: '详细地址' }).fill('梧桐里')
  await button(page, '保存').tap()
  await expect(toast(page)).toContainText('请选择地区')
  await fillAddress(page, '梧桐里12号')
  await button(page, '保存').tap()
  await expectRoute(page, 'pagesSub/mall/order/create')
  await expect(shown(page)).toContainText('北京市东城区梧桐里12号')
  expect(await call('mall/userReceiveAddr/userDefault')).toMatchObject({ userName: '阿福', mobile })
})

test('the order form keeps the chosen address after a new login, but closes if another user logs in', async ({ page, backend }) => {
  const mobile = '13944450009'
  const { goods } = await start(page, backend, mobile)
  await buyAtOnce(page, goods[0])
  await expect(shown(page)).toContainText(home)

  // The list of addresses fails to load. Without the old list, the app can't find out which address is new, so the buyer must select it.
  await page.route('**/userReceiveAddr/list', (route) => route.abort(), { times: 1 })
  await button(page, /梧桐里12号/).tap()
  await expect(shown(page)).toContainText('点击重试')
  await button(page, '新建地址').tap()
  await fillAddress(page, '槐树街3号')
  await button(page, '保存').tap()
  await expectRoute(page, 'pagesSub/address/address')
  await button(page, /槐树街3号/).tap()
  await expectRoute(page, 'pagesSub/mall/order/create')
  await expect(shown(page)).toContainText('北京市东城区槐树街3号')

  await openRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, mobile)
  await expectRoute(page, 'pagesSub/mall/order/create')
  await expect(shown(page)).toContainText('北京市东城区槐树街3号')
  await openRoute(page, 'pages/login/login-yzm')
  await logInOnPage(page, backend, '13944450010')
  await expectRoute(page, 'pagesSub/mall/goodsdetail/goodsdetail')
})

test('an unpaid order can be paid later', async ({ page, backend }) => {
  const { goods, orders } = await start(page, backend, '13944450002')
  await page.route('**/order/createOrder', async (request) => {
    const reply = (await (await request.fetch()).json()) as { data: CreateOrderReply }
    await request.fulfill({ json: { ...reply, data: { ...reply.data, money: null } } })
  })
  await buyAtOnce(page, goods[0])
  await expect(shown(page)).toContainText(home)
  await shown(page).getByRole('textbox', { name: '订单备注' }).fill('放门口')
  await button(page, '提交订单').tap()
  await tapInDialog(page, '取消')
  await expectRoute(page, 'pagesSub/mall/order/detail')
  await expect(shown(page)).toContainText(/未付款.*放门口/)
  await button(page, '付款').tap()
  await tapInDialog(page, '确认支付')
  await expectRoute(page, 'pagesSub/mall/order/success')
  await button(page, '继续购物').tap()
  await expect(shown(page)).toContainText('已付款')
  await expect(button(page, '付款')).toHaveCount(0)
  await button(page, '确认收货').tap()
  await expect(dialog(page)).toContainText('商家还没有发货')
  await tapInDialog(page, '确认收货')
  await expect(button(page, '评论')).toBeVisible()
  expect(await orders()).toMatchObject([{ status: 50 }])
})

test('a buyer who leaves one order and opens another pays only the second order', async ({ page, backend }) => {
  const { goods, call, orders } = await start(page, backend, '13944450012')
  const { id: shoppingId } = await call<{ id: string }>('mall/userReceiveAddr/userDefault')
  for (const { id: productId } of goods.slice(0, 2)) await call('mall/order/createOrder', { shoppingId, productList: [{ productId, quantity: 1 }] })
  await page.goto('/#/pagesSub/mall/order/list?nav=1')
  const paying = '**/payInfo/pay*'
  await delayRequests(page, paying, 2000, 1)
  const answered = page.waitForResponse(paying)
  const openOrder = (place: number) => shown(page).getByRole('article').nth(place).getByRole('button').first().tap()
  await openOrder(0)
  await button(page, '付款').tap()
  await page.goBack()
  await openOrder(1)
  await answered
  await button(page, '付款').tap()
  await tapInDialog(page, '确认支付')
  await expectRoute(page, 'pagesSub/mall/order/success')
  expect((await orders()).map(({ status }) => status)).toEqual([10, 20])
})

test('an order is created once, even if the response is lost', async ({ page, backend }) => {
  const { goods, orders } = await start(page, backend, '13944450003')
  await buyAtOnce(page, goods[0])
  await expect(shown(page)).toContainText(home)
  await loseResponse(page, '/order/createOrder')
  await button(page, '提交订单').tap()
  await expect(toast(page)).toContainText(/订单创建失败|网络/)
  expect(await orders()).toHaveLength(1)
  await button(page, '提交订单').tap()
  await tapInDialog(page, '取消')
  await expectRoute(page, 'pagesSub/mall/order/detail')
  expect(await orders()).toHaveLength(1)

  await page.goto('/#/pagesSub/mall/order/list?nav=1')
  await shown(page).getByRole('tab', { name: '退款/售后' }).tap()
  await expectRoute(page, 'pagesSub/mall/after/list')
  await page.goBack()
  await expect(shown(page).getByRole('tab', { selected: true })).toHaveText('待付款')
  await button(page, '取消订单').tap()
  await tapInDialog(page, '确定')
  await expect(shown(page).getByRole('article')).toContainText('已取消')
  await expect(button(page, '付款')).toHaveCount(0)
})

test('a buyer who goes back early is told that the order was created', async ({ page, backend }) => {
  const { goods, orders } = await start(page, backend, '13944450006')
  await buyAtOnce(page, goods[0])
  await expect(shown(page)).toContainText(home)
  await delayRequests(page, '**/order/createOrder', 1500)
  const sent = page.waitForRequest('**/order/createOrder')
  await button(page, '提交订单').tap()
  await sent
  await page.goBack()
  await expectRoute(page, 'pagesSub/mall/goodsdetail/goodsdetail')
  await expect(toast(page)).toContainText('订单已提交，可在“我的订单”中付款')
  await expect(page.getByRole('dialog', { name: '支付' })).toHaveCount(0)
  expect(await orders()).toMatchObject([{ status: 10 }])
})

test('goods that were sold out meanwhile cannot be ordered', async ({ page, backend }) => {
  const { goods: [, wanted], orders } = await start(page, backend, '13944450008')
  await buyAtOnce(page, wanted)
  await expect(shown(page)).toContainText(home)
  const rival = await logIn(backend, '13944450007')
  await rival.call('mall/order/createOrder', { shoppingId: await addAddress(rival), productList: [{ productId: wanted?.id, quantity: wanted?.stock }] })
  await button(page, '提交订单').tap()
  await expect(toast(page)).toContainText('库存不足')
  await page.goBack()
  await expect(dialog(page).getByRole('button', { name: '已售罄' })).toBeDisabled()
  await expect(dialog(page).getByRole('button', { name: '立即购买' })).toHaveCount(0)
  expect(await orders()).toEqual([])
})

test('a buyer does not pay a price that has changed meanwhile', async ({ page, backend }) => {
  const { goods, orders } = await start(page, backend, '13944450004')
  await page.route('**/product/getById*', async (request) => {
    const reply = (await (await request.fetch()).json()) as { data: Product }
    await request.fulfill({ json: { ...reply, data: { ...reply.data, price: 0.01 } } })
  })
  await buyAtOnce(page, goods[0])
  await expect(shown(page)).toContainText(home)
  await button(page, '提交订单').tap()
  await expect(toast(page)).toContainText('商品价格有变动')
  await expectRoute(page, 'pagesSub/mall/order/detail')
  await expect(shown(page)).toContainText('未付款')
  await expect(shown(page)).toContainText(`¥${goods[0]?.price}`)
  expect(await orders()).toMatchObject([{ status: 10 }])
})
