import { logIn } from '../server/testing'
import { button, expect, refuse, shown, test } from './app'
import { startLoggedIn } from './session'

test('following a user updates the lists of users, but only after the server has confirmed', async ({ page, backend }) => {
  const [me, fan] = [await logIn(backend, '13911110002'), await logIn(backend, '13800000002')]
  const { userId, userName } = fan.userInfo
  await fan.request('/attentionInfo/add', { toUserId: me.userInfo.userId })

  await startLoggedIn(page, backend, '13911110002')
  await page.goto('/?again#/pagesSub/notice/follow')
  const back = shown(page).locator('.person-row').filter({ hasText: userName }).first().getByRole('button', { name: /回粉|互相关注/ })
  await expect(back).toHaveText('回粉')
  await refuse(page, '**/attentionInfo/add')
  await back.tap()
  await expect(page.getByRole('status')).toHaveText('服务器繁忙')
  await expect(back).toHaveText('回粉')
  await page.unroute('**/attentionInfo/add')
  await back.tap()
  await expect(back).toHaveText('互相关注')
  await expect.poll(() => me.call('/sysMessage/userUnreadCount')).toMatchObject({ fansCount: 0 })

  // Following a user on that user's page also updates the list on the previous page.
  const suggested = page.locator('.interesting .person-row').first()
  await suggested.locator('.user-link').tap()
  await button(page, '关注').first().tap()
  await expect(button(page, '已关注')).toBeVisible()
  await page.goBack()
  await expect(suggested.getByRole('button', { name: '已关注' })).toBeVisible()

  await back.tap()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await expect(back).toHaveText('互相关注')
  await back.tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await expect(back).toHaveText('回粉')
  expect(await me.call('/attentionInfo/getByUserIdV2', { userId })).toBe('')
})

test('followed users can be searched, and the page suggests other users after a reload', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/?again#/pagesSub/user/follow?id=10001')
  const people = shown(page).locator('.person-row')
  await expect(people).not.toHaveCount(0)
  const cards = page.locator('.suggestions strong')
  await expect(cards).not.toHaveCount(0)
  const first = await cards.allTextContents()
  await shown(page).getByRole('searchbox').fill('许医生')
  await expect(people).toHaveCount(1)
  await shown(page).getByRole('searchbox').fill('没有这个人')
  await expect(shown(page)).toContainText('没有找到你要的人')

  await page.reload()
  await expect(cards).not.toHaveCount(0)
  expect((await cards.allTextContents()).filter((name) => first.includes(name))).toEqual([])
  const card = page.locator('.suggestions article').first()
  await card.getByRole('button', { name: '+关注' }).tap()
  await expect(card.getByRole('button', { name: '已关注' })).toBeVisible()
})

test('a followed suggestion appears in the empty list without moving the other suggestions', async ({ page, backend }) => {
  const { userInfo } = await logIn(backend, '13899990031')
  await startLoggedIn(page, backend, '13899990031')
  await page.goto(`/?again#/pagesSub/user/follow?id=${userInfo.userId}`)
  await expect(shown(page)).toContainText('您还没有关注任何人~')
  const card = page.locator('.suggestions article').first()
  const place = await card.boundingBox()
  await card.getByRole('button', { name: '+关注' }).tap()
  await expect(shown(page).locator('.person-row')).toContainText(await card.locator('strong').innerText())
  expect(await card.boundingBox()).toEqual(place)
})
