import type { Page } from '@playwright/test'
import { logIn } from '../server/testing'
import type { GroupDetail, UserGroupApply } from '../src/api/group'
import { type Backend, delayRequests, expect, shown, test, toast } from './app'
import { startLoggedIn } from './session'

let lastMobile = 13700000000

/** Creates four users who are friends, and a group of the first two. New members need approval. */
async function createGroup(backend: Backend) {
  const people = []
  for (let place = 0; place < 4; place++) {
    const mobile = String((lastMobile += 1))
    const person = await logIn(backend, mobile)
    people.push({ ...person, mobile, userId: person.userInfo.userId, name: person.userInfo.userName })
  }
  for (const { request, userId } of people) for (const other of people) if (other.userId !== userId) await request('/attentionInfo/add', { toUserId: other.userId })
  const [owner, member, friend, other] = people as [(typeof people)[0], (typeof people)[0], (typeof people)[0], (typeof people)[0]]
  const { id } = await owner.call<GroupDetail>('im/userGroup/create', { name: '晒太阳', brief: '中午十二点', isPublic: 1, userList: [member.userId] })
  await owner.request('im/userGroup/setInviteAudit', { id, state: '1' })
  return { id, owner, member, friend, other, detail: () => owner.call<GroupDetail>('im/userGroup/detail', { id }) }
}

async function openAs(page: Page, backend: Backend, { mobile }: { mobile: string }, address: string) {
  await startLoggedIn(page, backend, mobile)
  await page.goto(`${backend.address}/#/chatSub/${address}`)
  await expect(shown(page).locator('.bar-back')).toBeVisible()
}

const tap = (page: Page, name: string | RegExp, role: 'button' | 'checkbox' | 'switch' | 'tab' = 'button') => shown(page).getByRole(role, { name }).first().tap()
const back = (page: Page) => tap(page, '返回')
const confirm = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()

test('the owner of a group can accept requests, invite friends and remove members', async ({ page, backend }) => {
  const { id, owner, member, friend, other } = await createGroup(backend)
  for (const { request } of [other, friend]) await request('im/userGroupApply/cardInviteAdd', { groupId: id, inviteUserId: member.userId })
  await openAs(page, backend, owner, `room/multi?id=${id}`)
  await tap(page, '新的进群申请')
  await expect(shown(page).locator('.badge')).toHaveText('2')
  await expect(shown(page).getByText(other.name)).toBeVisible()
  // The owner rejects one of the two requests on another phone.
  const [joinRequest] = (await owner.call<UserGroupApply[]>('im/userGroupApply/joinUserApplyList', { groupId: id, status: 0 })).filter(({ userId }) => userId === other.userId)
  await owner.call('im/userGroupApply/rejectUserJoin', { id: joinRequest?.id })
  await shown(page).locator('article', { hasText: other.name }).getByRole('button', { name: '同意' }).tap()
  await expect(toast(page)).toContainText('该申请已处理')
  await expect(shown(page).getByText(other.name)).toHaveCount(0)
  await expect(shown(page).locator('.badge')).toHaveText('1')
  await tap(page, '同意')
  await expect(page.getByText('已同意申请')).toBeVisible()
  await expect(shown(page).locator('.badge')).toHaveCount(0)
  await tap(page, '已同意', 'tab')
  await expect(shown(page).getByText(friend.name)).toBeVisible()
  await back(page)
  await expect(shown(page).getByText(`${member.name}邀请${friend.name}加入了群聊`)).toBeVisible()

  await tap(page, '聊天设置')
  await tap(page, '邀请好友')
  await expect(shown(page).getByRole('checkbox', { name: friend.name })).toBeDisabled()
  await tap(page, other.name, 'checkbox')
  await tap(page, '完成(1)')
  await expect(shown(page).getByText('群成员 (4)')).toBeVisible()
  await tap(page, '删除')
  await tap(page, other.name, 'checkbox')
  await shown(page).getByRole('searchbox').fill(member.name)
  await expect(shown(page).getByRole('checkbox')).toHaveCount(1)
  await tap(page, member.name, 'checkbox')
  // The owner goes back before the two members are removed. The settings and the chat must still show the removal.
  await page.route('**/userGroup/delUser', async (route) => {
    await page.goBack()
    await expect(shown(page).getByText('群成员 (4)')).toBeVisible()
    await route.continue()
  }, { times: 1 })
  await tap(page, '完成(2)')
  await expect(shown(page).getByText('群成员 (2)')).toBeVisible()
  await back(page)
  await expect(shown(page).getByText(`你邀请${other.name}加入了群聊`)).toBeVisible()
  await expect(shown(page).getByText(`你将${other.name}、${member.name}移出了群聊`)).toBeVisible()
})

test('a long list of requests to join can be loaded completely', async ({ page, backend }) => {
  const { id, owner, other } = await createGroup(backend)
  await other.request('im/userGroupApply/cardInviteAdd', { groupId: id })
  for (let place = 0; place < 15; place++) await (await logIn(backend, String((lastMobile += 1)))).request('im/userGroupApply/cardInviteAdd', { groupId: id })
  await openAs(page, backend, owner, `group/petition/list?id=${id}`)
  await tap(page, '查看更多申请')
  await expect(shown(page).getByText(other.name)).toBeVisible()
})

test('the notices and the profile of a group can be edited', async ({ page, backend }) => {
  const { id, owner, detail } = await createGroup(backend)
  const before = await detail()
  await openAs(page, backend, owner, `room/multi?id=${id}`)
  await tap(page, '聊天设置')
  await tap(page, '群公告')
  await expect(shown(page).getByText('暂无公告')).toBeVisible()
  await tap(page, '发布')
  await tap(page, '使用模板')
  await tap(page, '确认')
  await tap(page, /禁止发布广告/)
  await expect(shown(page).getByText('编辑')).toBeVisible()
  // The user taps the form before the notice is loaded, but changes nothing. When the user goes back, the app must not ask about unsaved
  // changes.
  await delayRequests(page, '**/userGroupNotice/detail', 1000, 1)
  await tap(page, '编辑')
  await shown(page).tap()
  await expect(shown(page).getByRole('textbox')).toHaveValue(/禁止发布广告/)
  await back(page)
  await tap(page, '删除')
  await confirm(page)
  await expect(shown(page).getByText('暂无公告')).toBeVisible()
  await back(page)

  await tap(page, /中午十二点/)
  const publish = shown(page).getByRole('button', { name: '发布' })
  await expect(publish).toBeDisabled()
  await shown(page).getByLabel('群介绍').fill('下午一点')
  await publish.tap()
  await expect(shown(page).getByText('下午一点')).toBeVisible()
  expect(await detail()).toEqual({ ...before, brief: '下午一点' })
  await back(page)
  await expect(shown(page).getByText('禁止发布广告')).toBeVisible()
})

test('the owner of a group can mute members, appoint admins and give the group a private name', async ({ page, backend }) => {
  const { id, owner, member } = await createGroup(backend)
  await openAs(page, backend, owner, `group/setting?id=${id}`)
  await tap(page, '群管理')
  await tap(page, '禁言名单')
  await expect(shown(page).getByText('暂无禁言成员')).toBeVisible()
  await tap(page, '新增禁言')
  await tap(page, member.name, 'checkbox')
  await tap(page, '完成(1)')
  await tap(page, '解除禁言')
  await confirm(page)
  await expect(shown(page).getByText('暂无禁言成员')).toBeVisible()
  await back(page)
  await tap(page, '群管理员')
  await tap(page, '添加')
  await tap(page, member.name, 'checkbox')
  await tap(page, '完成(1)')
  await expect(shown(page).getByText('群管理员 (1/5)')).toBeVisible()
  await back(page)
  await back(page)

  await tap(page, /群备注/)
  await tap(page, '填入')
  await tap(page, '确认')
  await expect(shown(page).getByRole('button', { name: /群备注/ })).toContainText('晒太阳')
  // The address changes a moment after the page. An earlier reload would open the form again.
  await expect(page).toHaveURL(/group\/setting/)
  await page.reload()
  await expect(shown(page).getByRole('button', { name: /群备注/ })).toContainText('晒太阳')
})

test('a member can write as soon as the group is no longer muted', async ({ page, backend }) => {
  const { id, owner, member } = await createGroup(backend)
  await owner.request('im/userGroup/setSilent', { id, state: '1' })
  await openAs(page, backend, member, `room/multi?id=${id}`)
  await expect(shown(page).getByText('全员禁言中')).toBeVisible()
  await owner.request('im/userGroup/setSilent', { id, state: '0' })
  await expect(shown(page).getByLabel('消息')).toBeVisible()
})

test('a friend whose invitation failed stays selected', async ({ page, backend }) => {
  const { id, member, friend, other } = await createGroup(backend)
  await openAs(page, backend, member, `group/member/add?id=${id}`)
  await tap(page, friend.name, 'checkbox')
  await tap(page, other.name, 'checkbox')
  let sent = 0
  await page.route('**/im/message/send', (route) => (sent++ ? route.continue() : route.abort()))
  await tap(page, '完成(2)')
  await tap(page, '完成(1)')
  await expect(page.getByText('邀请已发送')).toBeVisible()
  expect(sent).toBe(3)
})

test('a group disappears from the chats of a user who leaves it', async ({ page, backend }) => {
  const { id, member } = await createGroup(backend)
  await openAs(page, backend, member, `room/multi?id=${id}`)
  await shown(page).locator('textarea').fill('明天我')
  await tap(page, '聊天设置')
  const mute = shown(page).getByRole('switch', { name: '消息免打扰' })
  await mute.tap()
  await expect(mute).toBeChecked()
  await tap(page, '删除并退出')
  await confirm(page)
  await expect(shown(page).locator('.bar-back')).toHaveCount(0)
  for (const visit of ['at once', 'after a restart']) {
    await page.goto(`${backend.address}/#/pages/news/news`)
    await expect(shown(page), visit).toContainText('互动消息和群消息会显示在这里哦')
    await page.reload()
  }
})
