import type { Page } from '@playwright/test'
import { logIn, addAddress } from '../server/testing'
import type { CreateOrderReply, Order } from '../src/api/order'
import type { OrderRefund } from '../src/api/refund'
import type { ShopProductRow } from '../src/api/shopGoods'
import { type Backend, button, card, expect, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

/** The phone number of the owner of the shop 毛球杂货铺. */
const seller = '13800000003'

const expectState = (page: Page, name: string) => expect(shown(page).getByRole('heading', { name, exact: true })).toBeVisible()

/** Logs in as the seller, and orders goods of the shop as a new buyer. */
async function start(page: Page, backend: Backend, mobile: string) {
  const [owner, buyer] = [await startLoggedIn(page, backend, seller), await logIn(backend, mobile)]
  const goods = await owner.call<ShopProductRow[]>('mall/product/myProductList', { status: '1', pageSize: 60 })
  const plain = goods.find(({ name }) => name === '饮水机滤芯四片装')
  const shoppingId = await addAddress(buyer)
  // Each order needs its own quantity, because the server treats an equal order as a repeated request.
  const buy = (quantity: number) => buyer.call<CreateOrderReply>('mall/order/createOrder', { shoppingId, productList: [{ productId: plain?.id, quantity, remark: '放门口' }] })
  const { orderId: id } = await buy(2)
  return { id, owner, buyer, buy, order: () => buyer.call<Order>('mall/order/detail', { orderId: id }) }
}

async function openFromList(page: Page, list: '查看全部' | '售后', number: string) {
  await page.goto('/#/pages/my/my-old')
  await button(page, list).tap()
  await shown(page).getByRole('searchbox').fill(number)
  await expect(shown(page).getByRole('article')).toHaveCount(1)
  await shown(page).getByRole('article').getByRole('button').first().tap()
}

/** Marks the order as paid, and requests a refund as the buyer. With `applyType` 2, the buyer has to return the goods, so they are sent first. */
async function requestRefund({ id, owner, buyer, order }: Awaited<ReturnType<typeof start>>, applyType: 1 | 2) {
  await owner.call('mall/orderShop/offlinePay', { id })
  const [line] = (await order()).orderItem
  if (applyType === 2) await owner.call('mall/orderShop/send', { orderId: id, orderItem: [line?.id], logistics: '顺丰速运', logisticsNum: 'SF2027' })
  const ask = () => buyer.call('mall/orderRefund/add', { orderId: id, orderItemId: line?.id, goodsNum: 2, applyType, buyerMsg: '商品破损', buyerRemark: '滤芯湿了', photoFiles: '[]' })
  await ask()
  const refund = async () => (await buyer.call<OrderRefund[]>('mall/orderRefund/myList'))[0]
  return { ask, refund, number: (await refund())?.refundNo ?? '' }
}

test('a seller can confirm a payment, change the address and ship the order', async ({ page, backend }) => {
  const { order } = await start(page, backend, '13955560001')
  await openFromList(page, '查看全部', (await order()).orderNo)
  await button(page, '线下支付').tap()
  await expectState(page, '已付款')

  await button(page, '修改地址').tap()
  await shown(page).getByRole('textbox', { name: '手机号' }).fill('13955569999')
  await button(page, '确认').tap()
  await expect(toast(page)).toContainText('请选择收获地址')
  await button(page, /^收货地址/).tap()
  await page.getByRole('dialog').getByRole('tab', { name: '成都市' }).tap()
  await page.getByRole('dialog').getByRole('radio', { name: '绵阳市' }).tap()
  await page.getByRole('dialog').getByRole('radio', { name: '涪城区' }).tap()
  await tapInDialog(page, '确定')
  await button(page, '确认').tap()
  await expect(shown(page)).toContainText('13955569999 四川省绵阳市涪城区梧桐里12号')

  await button(page, '发货').tap()
  await button(page, '确定').tap()
  await expect(toast(page)).toContainText('请选择物流公司')
  await button(page, /^物流公司/).tap()
  await page.getByRole('radio', { name: '韵达快递' }).tap()
  await shown(page).getByRole('textbox', { name: '快递单号' }).fill('YD2026')
  await button(page, '确定').tap()
  await expectState(page, '已发货')
  await button(page, '查看物流').tap()
  await expect(shown(page)).toContainText('YD2026')
  expect(await order()).toMatchObject({ status: 40, shopping: { mobile: '13955569999' }, orderItem: [{ logistics: '韵达快递', logisticsNum: 'YD2026' }] })

  await page.goBack()
  await page.goBack()
  await expect(shown(page).getByRole('article')).toContainText('已发货')
  await button(page, '备注').tap()
  await page.getByRole('dialog').getByRole('textbox').fill('多垫一层纸')
  await tapInDialog(page, '确定')
  await expect(shown(page).getByRole('article')).toContainText('卖家备注：多垫一层纸')
})

test('new orders appear at the top of the list, but do not move the visible orders once the seller has scrolled down', async ({ page, backend }) => {
  const { id, owner, buy, order } = await start(page, backend, '13955560005')
  await page.goto('/#/shopSub/order/order')
  const { orderNo } = await order()
  const opened = card(page, orderNo)
  const changeWhileOpen = async (change: () => Promise<unknown>) => {
    await opened.getByRole('button').first().tap()
    await expectState(page, '未付款')
    await change()
    await page.goBack()
  }
  await changeWhileOpen(() => buy(1))
  const newest = shown(page).getByRole('article').first()
  await expect(newest).not.toContainText(orderNo)
  await expect(newest).toBeInViewport({ ratio: 1 })

  // The list shows a new note even if so many orders have come in meanwhile that the row was no longer rendered.
  await opened.getByRole('button', { name: '备注' }).tap()
  for (const quantity of [3, 4, 5, 6, 7]) await buy(quantity)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(newest, 'the list is loaded again when the seller returns to the app').toContainText('×7')
  await expect(opened).toHaveCount(0)
  await page.getByRole('dialog').getByRole('textbox').fill('多垫一层纸')
  await tapInDialog(page, '确定')

  await shown(page).locator('.scroll-area').first().evaluate((list) => list.scrollBy(0, 1100))
  await expect(opened).toContainText('多垫一层纸')
  const top = async () => (await opened.boundingBox())?.y
  const before = await top()
  await changeWhileOpen(() => Promise.all([buy(8), owner.call('mall/orderShop/offlinePay', { id })]))
  await expect(opened, 'the list is up to date').toContainText('已付款')
  await expect.poll(top).toBe(before)
})

test('an order without a quantity does not show "NaN"', async ({ page, backend }) => {
  const { id, order } = await start(page, backend, '13955560004')
  await page.route('**/orderShop/detail', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('"quantity":', '"unknown":') })
  })
  await page.goto(`/#/shopSub/order/detail?id=${id}`)
  await expect(shown(page)).toContainText((await order()).orderNo)
  await expect(shown(page)).not.toContainText(/NaN|×/)
})

test('a seller can accept returned goods and refund the buyer', async ({ page, backend }) => {
  const bought = await start(page, backend, '13955560002')
  const { refund, number } = await requestRefund(bought, 2)
  await openFromList(page, '售后', number)
  await page.route('**/orderShop/detail', (route) => route.abort())
  await button(page, '同意').tap()
  await expect(button(page, '确认退款'), 'the seller does not know yet how the buyer has paid').toBeDisabled()
  await page.unroute('**/orderShop/detail')
  await button(page, '点击重试').tap()
  await expect(shown(page), 'the buyer has paid outside the app').toContainText('退款不会自动退回')
  await button(page, '确认退款').tap()
  await expectState(page, '买家待退货')
  await expect(shown(page)).toContainText('同意了申请')
  await bought.buyer.call('mall/orderRefund/userAddLogistics', { id: (await refund())?.id, logistics: '韵达快递', logisticsNum: 'YD2027' })
  await page.reload()
  await expect(shown(page)).toContainText('YD2027')
  await button(page, '收货').tap()
  await expect(shown(page)).toContainText('浙江省杭州市余杭区绒线街8号')
  await button(page, '复制').tap()
  await button(page, '确认收到退货').tap()
  await expectState(page, '待转账')
  await button(page, '转账').tap()
  await button(page, '确认转账').tap()
  await expectState(page, '维权结束')
  await expect(button(page, '转账')).toHaveCount(0)
  expect(await refund()).toMatchObject({ refundSts: '9' })
})

test('a seller must respond to a refund request before shipping the order', async ({ page, backend }) => {
  const bought = await start(page, backend, '13955560003')
  const { ask, refund } = await requestRefund(bought, 1)
  const { orderNo, orderItem } = await bought.order()
  await openFromList(page, '查看全部', orderNo)
  await expect(button(page, /^售后/)).toContainText('申请维权')
  await button(page, '发货').tap()
  await expect(shown(page)).toContainText('买家申请了退款，请先处理再发货')
  await button(page, '查看售后').tap()
  await expect(shown(page)).toContainText(`商品金额¥${2 * Number(orderItem[0]?.price)}`)
  await button(page, '拒绝').tap()
  await expect(button(page, '确认拒绝')).toBeVisible()
  await page.reload()
  await button(page, '拒绝').tap()
  await button(page, '确认拒绝').tap()
  await expect(toast(page)).toContainText('请填写拒绝理由')
  await shown(page).getByRole('textbox').fill('滤芯本来就是湿的')
  await page.goBack()
  await tapInDialog(page, '继续编辑')
  await button(page, '确认拒绝').tap()
  await expectState(page, '卖家拒绝')
  await page.goBack()
  await expect(button(page, /^物流公司/)).toBeVisible()

  await startLoggedIn(page, backend, '13955560003')
  await page.goto(`/#/pagesSub/mall/after/detail?id=${(await refund())?.id}`)
  await expect(shown(page)).toContainText('拒绝理由：滤芯本来就是湿的')

  await ask()
  await bought.owner.call('mall/orderShop/agreeRefund', { id: (await refund())?.id })
  await startLoggedIn(page, backend, seller)
  await page.goto(`/#/shopSub/order/send?id=${bought.id}`)
  await expect(shown(page)).toContainText('退款，无需发货')
})
