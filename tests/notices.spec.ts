import type { Page } from '@playwright/test'
import type { CommentInfo } from '../src/api/comment'
import { logIn, post, publish, type Person } from '../server/testing'
import { button, expect, hold, isOn, settle, shown, test } from './app'
import { startLoggedIn } from './session'

const row = (page: Page, name: string) => shown(page).locator('.person-row, .notice-row').filter({ hasText: name }).first()
const refused = { json: { retCode: '100002', retDesc: '服务器繁忙' } }

const unread = ({ tell }: Person) => tell('/sysMessage/userUnreadCount')

test('a comment is answered from its notice, and what was shown counts as read', async ({ page, world }) => {
  const [author, reader] = [await logIn(world, '13911110001'), await logIn(world, '13800000007')]
  const id = await publish(author, { content: '第一次看海' })
  const about = { businessId: id, businessType: 1 }
  await reader.ask('/commentInfo/add', { ...about, content: '它怕水吗<e>微笑</e>' })
  await reader.ask('/praiseLog/add', { ...about, operationType: 1 })
  expect(await unread(author)).toMatchObject({ praiseCount: 1, commentCount: 1 })

  // While its first page doesn't come, nothing counts as read.
  await startLoggedIn(page, world, '13911110001')
  const another = await page.context().newPage()
  await another.goto('/#/pages/home/home?cur=3')
  const badge = another.getByRole('button', { name: '评论和@' }).locator('.badge')
  await expect(badge).toHaveText('1')
  // Nor does what comes once its reader has gone.
  const come = await hold(another, '**/sysMessage/userListV2')
  const [isAsked, isThere] = [another.waitForRequest('**/sysMessage/userListV2'), another.waitForResponse('**/sysMessage/userListV2')]
  await button(another, /评论和@/).tap()
  await isAsked
  await another.goBack()
  come()
  await isThere
  await settle(shown(another))
  expect(await unread(author)).toMatchObject({ commentCount: 1 })
  await page.route('**/sysMessage/userListV2', (route) => route.fulfill(refused))
  await page.goto('/?again#/pagesSub/notice/comment')
  await expect(shown(page)).toContainText('服务器繁忙')
  expect(await unread(author)).toMatchObject({ commentCount: 1 })
  await page.unroute('**/sysMessage/userListV2')
  await button(page, '点击重试').tap()
  const notice = row(page, '它怕水吗')
  await expect(notice).toContainText('评论了你的动态')
  await expect.poll(() => unread(author)).toMatchObject({ praiseCount: 1, commentCount: 0 })
  await expect(badge, 'another window knows of it at once').toHaveCount(0)
  await button(another, '通知公告').tap()
  await isOn(another, 'pagesSub/notice/notice')
  await another.close()

  // A refused answer stays in the form.
  await page.route('**/commentInfo/addReply', (route) => route.fulfill(refused))
  await notice.getByRole('button', { name: '回复评论' }).tap()
  await shown(page).locator('.comment-form [contenteditable]').fill('一点都不怕')
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('服务器繁忙')
  await page.unroute('**/commentInfo/addReply')
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('回复成功')
  await expect(page.locator('.comment-form')).toBeHidden()
  const { records } = (await post<{ records: CommentInfo[] }>(world, '/commentInfo/list', about)).data
  expect(records).toMatchObject([{ commentReplyRespList: [{ content: '一点都不怕', userId: author.userInfo.userId }] }])

  await expect(notice.getByLabel('未读')).toBeVisible()
  await notice.getByRole('button', { name: /它怕水吗/ }).tap({ position: { x: 100, y: 60 } })
  await isOn(page, 'pages/dynamicInfo/index')
  await page.goBack()
  await expect(notice.getByLabel('未读')).toBeHidden()
})

test('a follow shows wherever that person stands, once the server has agreed', async ({ page, world }) => {
  const [me, fan] = [await logIn(world, '13911110002'), await logIn(world, '13800000002')]
  const { userId, userName } = fan.userInfo
  await fan.ask('/attentionInfo/add', { toUserId: me.userInfo.userId })

  await startLoggedIn(page, world, '13911110002')
  await page.goto('/?again#/pagesSub/notice/follow')
  const back = row(page, userName).getByRole('button', { name: /回粉|互相关注/ })
  await expect(back).toHaveText('回粉')
  await page.route('**/attentionInfo/add', (route) => route.fulfill(refused))
  await back.tap()
  await expect(page.getByRole('status')).toHaveText('服务器繁忙')
  await expect(back).toHaveText('回粉')
  await page.unroute('**/attentionInfo/add')
  await back.tap()
  await expect(back).toHaveText('互相关注')
  await expect.poll(() => unread(me)).toMatchObject({ fansCount: 0 })

  // Followed on their own page, somebody is followed in the list below it too.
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
  expect(await me.tell('/attentionInfo/getByUserIdV2', { userId })).toBe('')
})

test('follows are searched, and suggestions go on where the last visit stopped', async ({ page, world }) => {
  await startLoggedIn(page, world)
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

test('whom a newcomer follows among the suggestions joins their empty list, and nothing moves under the finger', async ({ page, world }) => {
  const { userInfo } = await logIn(world, '13899990031')
  await startLoggedIn(page, world, '13899990031')
  await page.goto(`/?again#/pagesSub/user/follow?id=${userInfo.userId}`)
  await expect(shown(page)).toContainText('您还没有关注任何人~')
  const card = page.locator('.suggestions article').first()
  const place = await card.boundingBox()
  await card.getByRole('button', { name: '+关注' }).tap()
  await expect(shown(page).locator('.person-row')).toContainText(await card.locator('strong').innerText())
  expect(await card.boundingBox()).toEqual(place)
})
