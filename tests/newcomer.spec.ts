import { button, expect, isOn, open, shown, test } from './app'
import { startLoggedIn } from './session'

test('whoever comes with a first kitten learns what cans are, notes its vaccination and finds others with kittens', async ({ page, world }) => {
  const { tell } = await startLoggedIn(page, world, '13966660001')
  await tell('/petInfo/add', { petName: '小麦', avatarUrl: '/world/boluo-avatar.webp', petType: 1, varietyType: '中华田园猫', sex: 2, isSterilization: '0', birthDate: '2026-10-20', homeDate: '2026-12-20', weight: 1100 })
  await page.goto('/#/petSub/my/list')
  await button(page, /小麦/).first().tap()
  await isOn(page, 'petSub/feed/index')
  await button(page, '我的罐头').tap()
  await isOn(page, 'pagesSub/canned/index')
  await page.goBack()
  await shown(page).getByRole('tab', { name: '日记' }).tap()
  await button(page, '疫苗').tap()
  await isOn(page, 'petSub/diary/vaccine')

  await open(page, 'pages/home/search-detail/index?searchText=抓沙发')
  await shown(page).locator('.feed-card').first().tap()
  await expect(shown(page)).toContainText('糯米也抓过')

  await open(page, 'pages/theme/theme')
  await button(page, '查看橘猫后援会').tap()
  await shown(page).getByRole('article').first().getByRole('button', { name: '林夏' }).first().tap()
  await isOn(page, 'pages/my/my-info')
})
