import type { Locator, Page } from '@playwright/test'
import type { GroupDetail } from '../src/api/group'
import type { ImSession, SentLog } from '../src/api/session'
import { logIn, publish, type Person } from '../server/testing'
import { button, expect, expectRoute, middleOf, pickPhoto, shown, skipSplash, test } from './app'
import { storedText, startLoggedIn } from './session'

const chats = (page: Page) => page.locator('.home-tab.is-shown .chat-item')
const chat = (page: Page, name: string) => chats(page).filter({ hasText: name })
const openMessages = (page: Page) => page.locator('.tabbar').getByRole('button', { name: /^消息/ }).tap()

let count = 0
/** Sends a text message without the app, as if from another phone. */
async function sendText(from: Person, target: { to: string } | { groupId: string }, content: string): Promise<void> {
  const message = { id: `elsewhere-${++count}-${Date.now()}`, cmd: 11, chatType: 'to' in target ? 2 : 1, msgType: 0, content, extras: {}, readBody: {}, ...target }
  expect(await from.request('im/im/message/send', message)).toMatchObject({ retCode: '000000' })
}

/** Makes `me` and each of the others follow each other. */
async function befriend(me: Person, ...others: Person[]): Promise<void> {
  for (const other of others) {
    await me.request('/attentionInfo/add', { toUserId: other.userInfo.userId })
    await other.request('/attentionInfo/add', { toUserId: me.userInfo.userId })
  }
}

async function longPress(page: Page, row: Locator): Promise<void> {
  await page.mouse.move(...(await middleOf(row)))
  await page.mouse.down()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.mouse.up()
}

const textsOf = async (reader: Person, writer: Person) =>
  (await reader.call<SentLog[]>('im/imMessageLog/search', { toBizId: writer.userInfo.userId, toBizType: '用户', order: 'asc' })).map(({ content }) => content)

test('the list of chats shows new messages at once, and also works offline', async ({ page, backend }) => {
  const [me, amy, bob] = [await logIn(backend, '13922220001'), await logIn(backend, '13922220002'), await logIn(backend, '13922220003')]
  const { userId: to } = me.userInfo
  await befriend(me, amy, bob)
  for (const text of ['第一句', '第二句']) await sendText(amy, { to }, text)
  await sendText(bob, { to }, '我是后来的')

  await startLoggedIn(page, backend, '13922220001')
  await openMessages(page)
  await expect(chats(page)).toHaveText([/我是后来的/, /第二句/])
  await expect(chat(page, '第二句').getByLabel('2条未读')).toBeVisible()
  // If the user has only a few chats, the app suggests other users below the list.
  await expect(shown(page).getByRole('heading', { name: '发现好友' })).toBeVisible()

  await sendText(amy, { to }, '第三句')
  await expect(chats(page)).toHaveText([/第三句/, /我是后来的/])
  await expect(chats(page).first().getByLabel('3条未读')).toBeVisible()
  // The badge counts four unread messages and two new followers.
  await expect(page.locator('.tabbar').getByLabel('6条未读')).toBeVisible()

  await longPress(page, chat(page, '我是后来的'))
  await page.getByRole('button', { name: '置顶', exact: true }).tap()
  await expect(chats(page)).toHaveText([/我是后来的/, /第三句/])
  await longPress(page, chat(page, '第三句'))
  await page.getByRole('button', { name: '删除', exact: true }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await expect(chats(page)).toHaveText([/我是后来的/])

  await expect.poll(() => storedText(page)).not.toContain('第三句')
  await page.route('**/api/**', (route) => route.abort())
  await page.reload()
  await openMessages(page)
  await expect(chats(page)).toHaveText([/我是后来的/])
  await expect(chats(page).getByLabel('已置顶')).toBeVisible()
  await page.unroute('**/api/**')
  await sendText(amy, { to }, '还在吗')
  await page.reload()
  await openMessages(page)
  await expect(chats(page)).toHaveText([/我是后来的/, /还在吗/])
})

test('the settings of a chat are saved and shown in the list', async ({ page, backend }) => {
  const [me, amy] = [await logIn(backend, '13922220011'), await logIn(backend, '13922220012')]
  const [{ userId: to }, { userId: id }] = [me.userInfo, amy.userInfo]
  await sendText(amy, { to }, '你好呀')
  const session = () => me.call<ImSession | undefined>('im/imSession/byUserIdDetail', { id })

  await startLoggedIn(page, backend, '13922220011')
  await openMessages(page)
  await page.goto(`/#/chatSub/user/setting?id=${id}`)
  await button(page, '设置备注名').tap()
  const prompt = page.getByRole('dialog')
  await prompt.getByRole('textbox').fill('隔壁的艾米艾米艾米艾米艾米')
  await expect(prompt.getByRole('textbox')).toHaveValue('隔壁的艾米艾米艾米艾米艾')
  await prompt.getByRole('textbox').fill('隔壁的艾米')
  await prompt.getByRole('button', { name: '修改' }).tap()
  await expect(button(page, '设置备注名 隔壁的艾米')).toBeVisible()

  const mute = shown(page).getByRole('switch', { name: '消息免打扰' })
  await mute.tap()
  await expect(mute).toBeChecked()
  expect(await session()).toMatchObject({ remarks: '隔壁的艾米', isDisturb: '1' })

  const block = shown(page).getByRole('switch', { name: '拉黑' })
  await block.tap()
  await expect(block).toBeChecked()
  const refused = { id: 'refused', cmd: 11, chatType: 2, msgType: 0, content: '在吗', to }
  expect(await amy.request('im/im/message/send', refused)).toMatchObject({ retCode: '10022' })

  const other = await page.context().newPage()
  await skipSplash(other)
  await other.goto(`/#/chatSub/room/single?id=${id}`)
  await expect(shown(other)).toContainText('你好呀')
  await page.bringToFront()
  await button(page, '清空聊天记录').tap()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('status')).toHaveText('操作成功')
  await expect(shown(other), 'the history is also cleared in other windows').not.toContainText('你好呀')
  await page.goBack()
  await expect(chat(page, '隔壁的艾米')).not.toContainText('你好呀')
  await expect(chat(page, '隔壁的艾米').getByLabel('消息免打扰')).toBeVisible()
  expect(await textsOf(me, amy)).toEqual([])
})

test('a pinned chat comes first on a new phone, even if many chats are newer', async ({ page, backend }) => {
  const [me, amy] = [await logIn(backend, '13922220041'), await logIn(backend, '13922220042')]
  await befriend(me, amy)
  await sendText(amy, { to: me.userInfo.userId }, '别忘了我')
  const { id } = await me.call<ImSession>('im/imSession/byUserIdDetail', { id: amy.userInfo.userId })
  await me.call('im/imSession/top', { id, status: 1 })
  for (let place = 1; place <= 20; place++) await me.call('im/userGroup/create', { name: `第${place}个群`, userList: [amy.userInfo.userId] })
  await startLoggedIn(page, backend, '13922220041')
  await openMessages(page)
  await expect(chats(page).first()).toContainText('别忘了我')
})

test('a post can be forwarded to several chats with a message', async ({ page, backend }) => {
  const [me, amy, bob] = [await logIn(backend, '13922220021'), await logIn(backend, '13922220022'), await logIn(backend, '13922220023')]
  await befriend(me, amy, bob)
  const userList = [amy.userInfo.userId]
  const group = await me.call<GroupDetail>('im/userGroup/create', { name: '看海的人', userList })
  const shared = await publish(amy, { content: '第一次看海' })

  await startLoggedIn(page, backend, '13922220021')
  const share = async () => {
    await button(page, '分享').first().tap()
    await page.getByRole('dialog').getByRole('button', { name: '私信好友' }).tap()
  }
  await page.goto(`/#/pages/dynamicInfo/index?busId=${shared}`)
  await share()
  const target = (name: string) => shown(page).getByRole('checkbox', { name })
  await target(amy.userInfo.userName).first().tap()
  // Amy is listed twice, as a friend and as a followed user.
  for (const row of await target(amy.userInfo.userName).all()) await expect(row).toBeChecked()
  await shown(page).getByRole('searchbox').fill('看海')
  await expect(button(page, '我的群聊')).toHaveCount(0)
  await target('看海的人').tap()
  await expect(shown(page).getByRole('searchbox')).toHaveValue('')
  await button(page, '我的群聊').tap()
  await expect(target('看海的人')).toBeChecked()
  await shown(page).getByPlaceholder('跟朋友说点什么吧...').fill('你看[微笑]')
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('转发成功')
  await expectRoute(page, 'pages/dynamicInfo/index')
  expect(await textsOf(amy, me)).toEqual(['[动态]', '你看[微笑]'])
  const inGroup = await amy.call<SentLog[]>('im/imMessageLog/search', { toBizId: group.id, toBizType: '群' })
  expect(inGroup).toHaveLength(2)

  // When the user forwards the post again, no chat is selected at first. If the server refuses the request, its error message is shown.
  await bob.request('/userBlacklist/add', { toUserId: me.userInfo.userId })
  await share()
  await expect(button(page, '发送')).toHaveCount(0)
  await target(bob.userInfo.userName).first().tap()
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('对方已屏蔽你的消息')
  await expectRoute(page, 'pages/dynamicInfo/index')

  // With several chats, the user can remove the chat that can't receive the post, and send it to the others.
  await share()
  for (const { userInfo } of [amy, bob]) await target(userInfo.userName).first().tap()
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText(`${bob.userInfo.userName}：对方已屏蔽你的消息`)
  await button(page, `不发给${bob.userInfo.userName}`).tap()
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('转发成功')
})

test('a forwarded post arrives once, even if the response is late or lost', async ({ page, context, backend }) => {
  const [me, amy, bob] = [await logIn(backend, '13922220051'), await logIn(backend, '13922220052'), await logIn(backend, '13922220053')]
  await befriend(me, amy, bob)
  const posts = [await publish(amy, { content: '第一次看海' }), await publish(amy, { content: '第二次看海' })]
  await startLoggedIn(page, backend, '13922220051')
  const forward = async (post: string | undefined, { userInfo }: Person) => {
    await page.goto(`/#/pages/dynamicInfo/index?busId=${post}`)
    await button(page, '分享').first().tap()
    await page.getByRole('dialog').getByRole('button', { name: '私信好友' }).tap()
    await shown(page).getByRole('checkbox', { name: userInfo.userName }).first().tap()
  }

  let release = () => {}
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/im/relay', async (route) => {
    await isReleased
    await route.fetch()
    await route.abort()
  }, { times: 1 })
  await forward(posts[0], bob)
  await button(page, '发送').tap()
  await button(page, '取消').tap()
  await forward(posts[1], amy)
  release()
  await expect(page.getByRole('status')).toHaveText('转发成功')
  await expect(shown(page).locator('.relay-preview')).toContainText('第二次看海')
  expect(await textsOf(bob, me)).toEqual(['[动态]'])
  expect(await textsOf(amy, me)).toEqual([])
  await button(page, '发送').tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  for (const friend of [bob, amy]) expect(await textsOf(friend, me)).toEqual(['[动态]'])

  await forward(posts[0], amy)
  await context.setOffline(true)
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('网络连接断开，请检查网络设置')
  await context.setOffline(false)
  await button(page, '发送').tap()
  await expectRoute(page, 'pages/dynamicInfo/index')

  // The server forwards the post, but the connection is lost before the response arrives. So the app can't know the result.
  await page.route('**/im/relay', async (route) => {
    await route.fetch()
    await context.setOffline(true)
    await route.abort()
  }, { times: 1 })
  await forward(posts[1], bob)
  await button(page, '发送').tap()
  await expect(page.getByRole('status')).toHaveText('没有收到回应，可能已转发')
  for (const friend of [bob, amy]) expect(await textsOf(friend, me)).toEqual(['[动态]', '[动态]'])
})

test('friends can be selected for a contact card and for a new group', async ({ page, backend }) => {
  const people = await Promise.all(['31', '32', '33'].map((end) => logIn(backend, `139222200${end}`)))
  const [me, amy, bob] = people as [Person, Person, Person]
  await befriend(me, amy, bob)
  await startLoggedIn(page, backend, '13922220031')
  await page.goto(`/#/chatSub/room/single?id=${amy.userInfo.userId}`)
  await button(page, '更多').tap()
  await button(page, '名片').tap()
  await shown(page).getByRole('searchbox').fill(bob.userInfo.userName)
  await expect(button(page, '分享好友')).toHaveCount(1)
  await button(page, '分享好友').tap()
  await expectRoute(page, 'chatSub/room/single')
  await expect.poll(() => textsOf(amy, me)).toEqual(['[个人名片]'])

  await page.goto('/#/chatSub/user/invite')
  for (const { userInfo } of [amy, bob]) await shown(page).getByRole('checkbox', { name: userInfo.userName }).tap()
  await button(page, '完成(2)').tap()
  await expectRoute(page, 'chatSub/room/multi')
  const groups = await bob.call<GroupDetail[]>('im/userGroup/myList')
  expect(groups).toMatchObject([{ userCount: 3 }])
  await page.goBack()
  await expectRoute(page, 'chatSub/room/single')
})

test('stickers can be added, sorted and removed', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend)
  const kept = async () => (await call<{ id: string }[]>('im/userFace/myList')).map(({ id }) => id)
  const before = await kept()
  await page.goto('/#/chatSub/face/my')
  const stickers = shown(page).getByRole('checkbox')

  await pickPhoto(page, button(page, '添加表情'))
  await expect.poll(kept).toHaveLength(before.length + 1)
  const [added = ''] = await kept()

  await button(page, '整理').tap()
  await expect(button(page, '移到前面')).toBeDisabled()
  for (const place of [0, 3, 2]) await stickers.nth(place).tap()
  await stickers.nth(0).tap()
  await expect(stickers).toHaveText(['', '', '2', '1'])
  await button(page, '移到前面').tap()
  await expect.poll(kept).toEqual([before[2], before[1], added, before[0]])

  await stickers.nth(2).tap()
  await button(page, '删除(1)').tap()
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).tap()
  await expect(stickers).toHaveCount(before.length)
  expect(await kept()).not.toContain(added)
})
