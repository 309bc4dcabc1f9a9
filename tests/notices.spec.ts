import type { CommentInfo } from '../src/api/comment'
import { logIn, post, publish, type Person } from '../server/testing'
import { button, expect, expectRoute, holdRequest, refuse, shown, test, waitUntilStable } from './app'
import { startLoggedIn } from './session'

const unread = ({ call }: Person) => call('/sysMessage/userUnreadCount')

test('a comment can be answered from its notice, which is marked as read when the user opens it', async ({ page, backend }) => {
  const [author, reader] = [await logIn(backend, '13911110001'), await logIn(backend, '13800000007')]
  const id = await publish(author, { content: '第一次看海' })
  const about = { businessId: id, businessType: 1 }
  await reader.request('/commentInfo/add', { ...about, content: '它怕水吗<e>微笑</e>' })
  await reader.request('/praiseLog/add', { ...about, operationType: 1 })
  expect(await unread(author)).toMatchObject({ praiseCount: 1, commentCount: 1 })

  // Notices that the user hasn't seen must stay unread. The test checks two such cases.
  await startLoggedIn(page, backend, '13911110001')
  const another = await page.context().newPage()
  await another.goto('/#/pages/home/home?cur=3')
  const badge = another.getByRole('button', { name: '评论和@' }).locator('.badge')
  await expect(badge).toHaveText('1')
  // First case: the notices arrive after the user has left the page.
  const sendNotices = await holdRequest(another, '**/sysMessage/userListV2')
  const [request, response] = [another.waitForRequest('**/sysMessage/userListV2'), another.waitForResponse('**/sysMessage/userListV2')]
  await button(another, /评论和@/).tap()
  await request
  await another.goBack()
  sendNotices()
  await response
  await waitUntilStable(shown(another))
  expect(await unread(author)).toMatchObject({ commentCount: 1 })
  // Second case: the notices fail to load.
  await refuse(page, '**/sysMessage/userListV2')
  await page.goto('/?again#/pagesSub/notice/comment')
  await expect(shown(page)).toContainText('服务器繁忙')
  expect(await unread(author)).toMatchObject({ commentCount: 1 })
  await page.unroute('**/sysMessage/userListV2')
  await button(page, '点击重试').tap()
  const notice = shown(page).locator('.notice-row').filter({ hasText: '它怕水吗' }).first()
  await expect(notice).toContainText('评论了你的动态')
  await expect.poll(() => unread(author)).toMatchObject({ praiseCount: 1, commentCount: 0 })
  await expect(badge, 'other windows are updated, too').toHaveCount(0)
  await button(another, '通知公告').tap()
  await expectRoute(another, 'pagesSub/notice/notice')
  await another.close()

  // If the server refuses the reply, the typed text stays in the form.
  await refuse(page, '**/commentInfo/addReply')
  await notice.getByRole('button', { name: '回复评论' }).tap()
  await shown(page).locator('.comment-form [contenteditable]').fill('一点都不怕')
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('服务器繁忙')
  await page.unroute('**/commentInfo/addReply')
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('回复成功')
  await expect(page.locator('.comment-form')).toBeHidden()
  const { records } = (await post<{ records: CommentInfo[] }>(backend, '/commentInfo/list', about)).data
  expect(records).toMatchObject([{ commentReplyRespList: [{ content: '一点都不怕', userId: author.userInfo.userId }] }])

  await expect(notice.getByLabel('未读')).toBeVisible()
  await notice.getByRole('button', { name: /它怕水吗/ }).tap({ position: { x: 100, y: 60 } })
  await expectRoute(page, 'pages/dynamicInfo/index')
  await page.goBack()
  await expect(notice.getByLabel('未读')).toBeHidden()
})
