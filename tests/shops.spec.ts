import type { Page } from '@playwright/test'
import { idOf } from '../server/seed/ids'
import { post } from '../server/testing'
import type { ShopInfo } from '../src/api/shop'
import { button, expect, expectUploads, holdRequest, pickAvatar, pickPhoto, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

test.use({ permissions: ['notifications', 'geolocation'] })

const field = (page: Page, name: string) => shown(page).getByRole('textbox', { name })
const faults = (page: Page) => shown(page).getByRole('alert')

async function pickPlace(page: Page, name: string) {
  await button(page, /^所在/).tap()
  await page.getByRole('dialog').getByRole('searchbox').fill(name)
  await page.getByRole('option', { name }).first().tap()
  await tapInDialog(page, '确定')
}

test('a user can apply for a shop, and edit it after the approval', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13966660001')
  await page.goto('/#/pagesSub/agreement/settle')
  await button(page, '下一步').tap()
  await expect(toast(page)).toContainText('请阅读并同意入驻协议')
  await shown(page).getByRole('switch').tap()
  await button(page, '下一步').tap()

  await button(page, '下一步').tap()
  await expect(faults(page)).toHaveText(['请选择店铺图标', '请输入店铺名字', '请输入手机号', '请选择所在区域', '请输入详细地址', '请上传营业执照'])
  await pickAvatar(page, '店铺图标')
  await pickPhoto(page, button(page, '上传执照'), page.getByRole('button', { name: '从相册选择' }))
  await field(page, '店铺名字').fill('阿福，杂货')
  await field(page, '联系电话').fill('12966660001')
  await page.context().clearPermissions()
  await button(page, /^所在/).tap()
  await expect(page.getByRole('dialog')).toContainText('请授予位置权限')
  await tapInDialog(page, '确定')
  await tapInDialog(page, '知道了')
  await page.context().grantPermissions(['geolocation'])
  await pickPlace(page, '世纪公园')
  await expect(button(page, /^所在地区/)).toContainText('上海市浦东新区')
  await expect(field(page, '详细地址')).toHaveValue('世纪公园')
  await expect(faults(page)).toHaveText(['不能含有特殊字符', '请输入正确的手机号'])
  await field(page, '店铺名字').fill('阿福杂货 2 号')
  await field(page, '联系电话').fill('13966660001')
  await expectUploads(page)
  await button(page, '下一步').tap()
  await expect(shown(page)).toContainText('您的开店申请已提交')
  await button(page, '返回首页').tap()

  await page.goto('/#/shopSub/edit/edit')
  await expect(shown(page)).toContainText('审核中')
  await expect(button(page, '更换图片')).toBeVisible()
  await expect(button(page, '保存')).toHaveCount(0)
  // Simulates the approval, which would take a minute.
  await page.route('**/shopInfo/getUpdateDetail', async (route) => {
    const { data, ...envelope } = (await (await route.fetch()).json()) as { data: ShopInfo }
    await route.fulfill({ json: { ...envelope, data: { ...data, shopStatus: 1 } } })
  })
  await page.reload()
  await expect(field(page, '店铺名字')).toHaveValue('阿福杂货 2 号')
  await button(page, '保存').tap()
  await expect(faults(page)).toHaveText(['请输入店铺简介'])
})

test('a seller can edit the shop, and buyers see the changes', async ({ page, backend }) => {
  const id = idOf('shop', '兔兔草料铺')
  const seen = async () => (await post<ShopInfo>(backend, 'mall/shopInfo/getPortalShopInfo', { id })).data
  await startLoggedIn(page, backend, '13800000009')
  await page.goto('/#/shopSub/edit/edit')
  for (const [intro, choice] of [['不要了', '取消'], ['草料每天现切', '确认']] as const) {
    await button(page, /^店铺简介/).tap()
    await page.getByRole('dialog').getByRole('textbox').fill(intro)
    await tapInDialog(page, choice)
  }
  await expect(button(page, /^店铺简介/)).toContainText('草料每天现切')
  await field(page, '手机号').fill('138')
  await button(page, '保存').tap()
  await expect(faults(page)).toHaveText(['请输入正确的手机号'])
  await field(page, '手机号').fill('13800000009')

  // The shop cannot be saved while the app is still looking up the city of the new place.
  const continueLookup = await holdRequest(page, '**/geocode/regeo*')
  await pickPlace(page, '太子湾公园')
  await button(page, '保存').tap()
  await expect(toast(page)).toContainText('地址获取中')
  continueLookup()
  await expect(button(page, /^所在区域/)).toContainText('杭州市西湖区')
  await button(page, '保存').tap()
  await expect(toast(page)).toContainText('保存成功')
  expect(await seen()).toMatchObject({ shopName: '兔兔草料铺', intro: '草料每天现切', city: '杭州市', area: '西湖区', shopAddress: '太子湾公园' })
})

test('a buyer can open the shop that sells some goods, and search for other goods there', async ({ page }) => {
  await page.goto(`/#/pagesSub/mall/goodsdetail/goodsdetail?goodId=${idOf('goods', '豆腐猫砂 6L')}`)
  await button(page, /进店逛逛/).tap()
  const prices = shown(page).locator('.cabinet .price')
  await button(page, '价格').tap()
  await expect(prices.first()).toHaveText('¥6.50')
  await button(page, /^毛球杂货铺/).tap()
  await expect(shown(page)).toContainText('用户评价')
  await button(page, '去看看全部商品').tap()
  await expect(prices.first()).toHaveText('¥6.50')

  await button(page, '搜索本店').tap()
  await shown(page).getByRole('searchbox').fill('冻干')
  await button(page, '搜索').tap()
  await expect(shown(page)).toContainText('空空如也~')
  await shown(page).getByRole('searchbox').fill('猫砂')
  await button(page, '搜索').tap()
  await expect(button(page, /豆腐猫砂 6L/)).toBeVisible()

  // The page about the shop gets its data from the previous page. After a reload this data is missing, so the page closes.
  await page.goBack()
  await button(page, /^毛球杂货铺/).tap()
  await expect(shown(page)).toContainText('用户评价')
  await page.reload()
  await expect(prices.first()).toBeVisible()
})
