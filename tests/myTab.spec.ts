import { expect, expectRoute, shown, test } from './app'
import { startLoggedIn } from './session'

test('the tab "我的" shows the data of the user, and no data after a logout', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const hearts = page.locator('.feed-like[aria-pressed=true]')
  await page.locator('.feed-like[aria-pressed=false]').first().click()
  await expect(hearts).not.toHaveCount(0)
  await page.getByRole('button', { name: '我的', exact: true }).click()
  const my = page.locator('.my-page')
  await expect(my).toContainText('林夏')
  await expect(my).toContainText('布丁')
  await expect(my.getByRole('button', { name: '收藏' })).not.toHaveText('0收藏')

  await my.getByRole('button', { name: '设置' }).click()
  const leave = async (answer: string) => {
    await shown(page).getByRole('button', { name: '退出登录' }).click()
    await page.getByRole('dialog').getByRole('button', { name: answer }).click()
  }
  await leave('点错了')
  await leave('确认')
  await expectRoute(page, 'pages/home/home')
  await expect(my).not.toContainText('布丁')
  await expect(hearts).toHaveCount(0)
  await expect(my.getByRole('button', { name: /关注|收藏|话题|草稿箱/ })).toHaveText(['0关注', '0收藏', '0话题', '0草稿箱'])

  await my.getByRole('button', { name: '立即登录' }).first().click()
  await expectRoute(page, 'pages/login/login-yzm')
})

test('the tab "我的" leads to the list of services, and to the pages for sellers', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13800000003')
  await page.goto('/?again#/pages/home/home?cur=4')
  await shown(page).getByRole('button', { name: '查看全部' }).tap()
  await expect(shown(page).getByRole('button', { name: '成员管理' })).toBeVisible()
  await shown(page).getByRole('button', { name: '我是卖家' }).tap()
  await expect(shown(page)).toContainText('毛球杂货铺')
  await shown(page).getByRole('button', { name: '待收货' }).tap()
  await expect(shown(page).getByRole('tab', { name: '已发货' })).toHaveAttribute('aria-selected', 'true')

  await startLoggedIn(page, backend, '13800000020')
  await page.goto('/#/pages/my/my-old')
  await expect(shown(page)).toContainText('申请开店')
  await shown(page).getByRole('button', { name: '商品管理' }).tap()
  await expect(shown(page)).toContainText('签订入驻协议')
})
