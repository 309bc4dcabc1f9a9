import type { Page } from '@playwright/test'
import { post } from '../server/testing'
import type { ProductCard, ProductComment } from '../src/api/goods'
import { answer, button, expect, hasUploaded, isOn, notice, shown, test } from './app'
import { startLoggedIn } from './session'

const card = (page: Page, text: string) => shown(page).getByRole('article').filter({ hasText: text })

/** Opens what 林夏 has bought and received. */
async function openOrder(page: Page, goods: string) {
  await page.goto('/#/pagesSub/mall/order/list?nav=4')
  await card(page, goods).getByRole('button').first().tap()
  await isOn(page, 'pagesSub/mall/order/detail')
}

async function explain(page: Page, reason: string, words: string) {
  await button(page, /^退款原因/).tap()
  await page.getByRole('radio', { name: reason }).tap()
  await shown(page).getByRole('textbox').fill(words)
}

test('money is asked back with pictures that prove why, and the request is withdrawn', async ({ page, world }) => {
  await startLoggedIn(page, world)
  await openOrder(page, '羽毛逗猫棒')
  await button(page, '申请售后').tap()
  await button(page, /^我要退款,无需退货/).tap()
  await isOn(page, 'pagesSub/mall/after/reason')
  await button(page, '提交').tap()
  await expect(notice(page)).toContainText('请选择退款原因')

  const chooser = page.waitForEvent('filechooser')
  await button(page, /^上传凭证/).tap()
  await page.getByText('从相册选择').tap()
  await (await chooser).setFiles(['tests/files/sideways.jpg', 'server/world/still-toys.webp'])
  await explain(page, '商品破损', '羽毛只剩一根了')
  await hasUploaded(page, 2)
  const sent = page.waitForRequest('**/orderRefund/add')
  await button(page, '提交').tap()
  const { photoFiles } = (await sent).postDataJSON() as { photoFiles: string }
  const photo = { mediaUrl: expect.stringMatching(/^http/) as unknown, type: 'img' }
  expect(JSON.parse(photoFiles)).toEqual([photo, photo])

  await isOn(page, 'pagesSub/mall/order/detail')
  await button(page, '查看售后').tap()
  await expect(shown(page)).toContainText('如果商家拒绝，你可重新发起申请')
  await button(page, '协商记录').tap()
  await expect(page.getByRole('dialog')).toContainText('羽毛只剩一根了')
  await page.goBack()
  await button(page, '撤销售后').tap()
  await isOn(page, 'pagesSub/mall/order/detail')
  await expect(button(page, '申请售后')).toBeVisible()
})

test('what the seller has refused is asked for again', async ({ page, world }) => {
  await startLoggedIn(page, world)
  await page.goto('/#/pagesSub/mall/after/list')
  await card(page, '卖家拒绝').getByRole('button', { name: '查看详情' }).tap()
  await expect(shown(page)).toContainText('猫砂盆已经用过了')
  await button(page, '重新申请').tap()
  await button(page, /^我要退货退款/).tap()
  await explain(page, '商品与描述不符', '其实是颜色不对')
  await button(page, '提交').tap()
  await isOn(page, 'pagesSub/mall/after/detail')
  await expect(shown(page).getByRole('heading', { name: '申请维权' })).toBeVisible()
  await page.goBack()
  await expect(card(page, '卖家拒绝')).toHaveCount(0)
})

test('goods go back to the address of the shop, with a waybill', async ({ page, world }) => {
  await startLoggedIn(page, world)
  await page.goto('/#/pagesSub/mall/after/list')
  await card(page, '买家待退货').getByRole('button', { name: '填写发货物流' }).tap()
  await expect(shown(page).getByText(/^退货地址：.*[市区县]/)).toBeVisible()
  const field = (name: string) => page.getByRole('dialog').getByRole('textbox', { name })
  await button(page, '填写发货物流').tap()
  await field('物流单号').fill('YD2026')
  await answer(page, '确认')
  await expect(notice(page)).toContainText('请填写物流名称')
  await page.goBack()
  await button(page, '填写发货物流').tap()
  await expect(field('物流单号')).toHaveValue('YD2026')
  await field('物流名称').fill('韵达快递')
  await answer(page, '确认')
  await expect(shown(page).getByRole('heading', { name: '卖家待收货' })).toBeVisible()
  await page.goBack()
  await expect(card(page, '买家待退货')).toHaveCount(0)
})

test('a comment stands under the goods; after a reload nobody writes about nothing', async ({ page, world }) => {
  await startLoggedIn(page, world)
  await page.goto('/#/pagesSub/mall/order/list?nav=4')
  await card(page, '三文鱼无谷').getByRole('button', { name: '评论' }).tap()
  await isOn(page, 'pagesSub/mall/after/comment')
  await expect(shown(page)).toContainText('三文鱼无谷全价猫粮')
  await page.reload()
  await isOn(page, 'pagesSub/mall/order/list')
  await openOrder(page, '三文鱼无谷')
  await button(page, '评论').tap()
  await shown(page).getByRole('textbox').fill('开袋的时候它已经坐在碗边了')
  await button(page, '提交').tap()
  await expect(notice(page)).toContainText('评论成功')
  await isOn(page, 'pagesSub/mall/order/detail')

  const { data: found } = await post<ProductCard[]>(world, 'mall/product/search', { productName: '三文鱼无谷' })
  const { data: comments } = await post<ProductComment[]>(world, 'mall/productComment/byProductIdList', { id: found[0]?.id })
  expect(comments.map(({ content }) => content)).toContain('开袋的时候它已经坐在碗边了')
})
