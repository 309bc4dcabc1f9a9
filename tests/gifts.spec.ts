import type { GiftSendLog } from '../src/api/gift'
import { tinNumfactory } from '../src/utils/counts'
import { logIn } from '../server/testing'
import { button, dialog, expect, expectRoute, loseResponse, shown, test } from './app'
import { startLoggedIn } from './session'

test('a gift is charged once, even if the response is lost', async ({ page, backend }) => {
  const me = await logIn(backend, '13800000020')
  const { userInfo: friend } = await logIn(backend, '13922220001')
  const animations: string[] = []
  page.on('request', (request) => request.url().endsWith('.svga') && animations.push(request.url()))
  await startLoggedIn(page, backend, '13800000020')
  await page.goto(`/#/pagesSub/user/detail?id=${friend.userId}`)
  await shown(page).getByRole('tab', { name: '礼物墙' }).tap()
  await expect(shown(page)).toContainText('互相赠送礼物可以获得更多好感度哦~')

  // Meanwhile, the user has earned cans on another phone.
  const before = tinNumfactory(2)(me.userInfo.canNumber)
  await me.call('/userSignRecord/sign')
  await button(page, '送礼物').tap()
  const sheet = page.locator('.gift-sheet')
  await expect(sheet).toContainText(`送给 ${friend.userName}`)
  await expect(sheet.getByRole('status')).not.toHaveText(before)
  await sheet.getByRole('button', { name: '皇冠' }).tap()
  await expect(dialog(page)).toContainText('罐头不足')
  await dialog(page).getByRole('button').tap()

  const fish = sheet.getByRole('button', { name: '小鱼干' })
  await fish.tap()
  await expect(dialog(page)).toContainText('本次你需要消耗0.05罐头,确认吗')
  await dialog(page).getByRole('button', { name: '取消' }).tap()
  expect(animations).toEqual([])

  await loseResponse(page, '/giftSendLog/send')
  await fish.tap()
  await dialog(page).getByRole('button', { name: '确认' }).tap()
  await expect(sheet).toHaveCount(0)
  await expect.poll(() => animations).toHaveLength(1)
  await expect(button(page, /小鱼干\s*×1/)).toBeVisible()
  const sent = await me.call<GiftSendLog[]>('/giftSendLog/getByUserIdSendList')
  expect(sent.filter(({ toUserId }) => toUserId === friend.userId)).toHaveLength(1)

  await page.goto('/#/pagesSub/gift/logs')
  await expect(shown(page)).toContainText(`赠送了 [小鱼干] 给 ${friend.userName}`)
  // The animation disappears after about three seconds. So the test starts to wait for the animation before the tap.
  await Promise.all([shown(page).locator('canvas').waitFor(), button(page, '播放小鱼干').first().tap()])
  await expectRoute(page, 'pagesSub/gift/logs')
  await shown(page).getByRole('button', { name: friend.userName }).tap()
  await expectRoute(page, 'pages/my/my-info')
})
