import { button, expect, shown, tapInDialog, test } from './app'

test('checking for updates shows a new version, or an error if the check fails', async ({ page }) => {
  const news = '**/appUpdate/news'
  await page.route(news, (route) => route.abort())
  await page.goto('/#/pagesSub/about/about')
  await button(page, '检查更新').tap()
  await expect(page.getByText(/检查更新失败|网络连接断开/)).toBeVisible()
  await page.unroute(news)
  await button(page, '检查更新').tap()
  await expect(page.getByText('已经是最新版本')).toBeVisible()
  const lastVersion = { versionName: '99.0', forceUpdate: 1, updateType: 1, apkUrl: '', fileSize: '12M', upDesc: '跑得更快' }
  await page.route(news, (route) => route.fulfill({ json: { retCode: '000000', data: lastVersion } }))
  await page.reload()
  await shown(page).getByRole('button', { name: '检查更新 有新版本' }).tap()
  await expect(page.getByRole('dialog')).toContainText('跑得更快')
  await tapInDialog(page, '跳过次版本')
  await page.reload()
  await button(page, '检查更新').tap()
  await expect(page.getByText('您已跳过新版本 V99.0')).toBeVisible()
})
