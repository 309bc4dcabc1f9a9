import type { Page } from '@playwright/test'
import { post } from '../server/testing'
import type { ProductCard, ProductComment } from '../src/api/goods'
import { button, card, expect, expectRoute, expectUploads, photo, pickFiles, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

/** Scrolls down until the list shows a card with this text. Before that, the card isn't in the page. */
async function scrollToCard(page: Page, text: string) {
  await expect(shown(page).getByRole('article').first()).toBeVisible()
  while (!(await card(page, text).count())) await page.mouse.wheel(0, 400)
}

/** Opens the order that contains these goods. The buyer must have received the goods. */
async function openOrder(page: Page, goods: string) {
  await page.goto('/#/pagesSub/mall/order/list?nav=4')
  await scrollToCard(page, goods)
  await card(page, goods).getByRole('button').first().tap()
  await expectRoute(page, 'pagesSub/mall/order/detail')
}

async function fillReason(page: Page, reason: string, words: string) {
  await button(page, /^退款原因/).tap()
  await page.getByRole('radio', { name: reason }).tap()
  await shown(page).getByRole('textbox').fill(words)
}

test('a buyer can request a refund with photos, and withdraw the request', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await openOrder(page, '羽毛逗猫棒')
  await button(page, '申请售后').tap()
  await button(page, /^我要退款,无需退货/).tap()
  await expectRoute(page, 'pagesSub/mall/after/reason')
  await button(page, '提交').tap()
  await expect(toast(page)).toContainText('请选择退款原因')

  await pickFiles(page, [photo, 'server/world/still-toys.webp'], button(page, /^上传凭证/), page.getByText('从相册选择'))
  await fillReason(page, '商品破损', '羽毛只剩一根了')
  await expectUploads(page, 2)
  const sent = page.waitForRequest('**/orderRefund/add')
  await button(page, '提交').tap()
  const { photoFiles } = (await sent).postDataJSON() as { photoFiles: string }
  const evidence = { mediaUrl: expect.stringMatching(/^http/) as unknown, type: 'img' }
  expect(JSON.parse(photoFiles)).toEqual([evidence, evidence])

  await expectRoute(page, 'pagesSub/mall/order/detail')
  await button(page, '查看售后').tap()
  await expect(shown(page)).toContainText('如果商家拒绝，你可重新发起申请')
  await button(page, '协商记录').tap()
  await expect(page.getByRole('dialog')).toContainText('羽毛只剩一根了')
  await page.goBack()
  await button(page, '撤销售后').tap()
  await expectRoute(page, 'pagesSub/mall/order/detail')
  await expect(button(page, '申请售后')).toBeVisible()
})

test('a refused refund can be requested again', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/pagesSub/mall/after/list')
  await scrollToCard(page, '卖家拒绝')
  await card(page, '卖家拒绝').getByRole('button', { name: '查看详情' }).tap()
  await expect(shown(page)).toContainText('猫砂盆已经用过了')
  await button(page, '重新申请').tap()
  await button(page, /^我要退货退款/).tap()
  await fillReason(page, '商品与描述不符', '其实是颜色不对')
  await button(page, '提交').tap()
  await expectRoute(page, 'pagesSub/mall/after/detail')
  await expect(shown(page).getByRole('heading', { name: '申请维权' })).toBeVisible()
  await page.goBack()
  await expect(card(page, '半封闭大号猫砂盆')).toContainText('申请维权')
})

test('a buyer can enter the tracking number of returned goods', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/pagesSub/mall/after/list')
  await card(page, '买家待退货').getByRole('button', { name: '填写发货物流' }).tap()
  await expect(shown(page).getByText(/^退货地址：.*[市区县]/)).toBeVisible()
  const field = (name: string) => page.getByRole('dialog').getByRole('textbox', { name })
  await button(page, '填写发货物流').tap()
  await field('物流单号').fill('YD2026')
  await tapInDialog(page, '确认')
  await expect(toast(page)).toContainText('请填写物流名称')
  await page.goBack()
  await button(page, '填写发货物流').tap()
  await expect(field('物流单号')).toHaveValue('YD2026')
  await field('物流名称').fill('韵达快递')
  await tapInDialog(page, '确认')
  await expect(shown(page).getByRole('heading', { name: '卖家待收货' })).toBeVisible()
  await page.goBack()
  await expect(card(page, '买家待退货')).toHaveCount(0)
})

test('a buyer can comment on received goods', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/pagesSub/mall/order/list?nav=4')
  await scrollToCard(page, '三文鱼无谷')
  await card(page, '三文鱼无谷').getByRole('button', { name: '评论' }).tap()
  await expectRoute(page, 'pagesSub/mall/after/comment')
  await expect(shown(page)).toContainText('三文鱼无谷全价猫粮')
  await page.reload()
  await expectRoute(page, 'pagesSub/mall/order/list')
  await openOrder(page, '三文鱼无谷')
  await button(page, '评论').tap()
  await shown(page).getByRole('textbox').fill('开袋的时候它已经坐在碗边了')
  await button(page, '提交').tap()
  await expect(toast(page)).toContainText('评论成功')
  await expectRoute(page, 'pagesSub/mall/order/detail')

  const { data: found } = await post<ProductCard[]>(backend, 'mall/product/search', { productName: '三文鱼无谷' })
  const { data: comments } = await post<ProductComment[]>(backend, 'mall/productComment/byProductIdList', { id: found[0]?.id })
  expect(comments.map(({ content }) => content)).toContain('开袋的时候它已经坐在碗边了')
})
