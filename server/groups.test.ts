// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { Crony } from '../src/api/attention.ts'
import type { GroupDetail, StateInGroup, UserGroup, UserGroupApply, UserGroupLabel, UserGroupRel } from '../src/api/group.ts'
import type { ImSession, SentLog } from '../src/api/session.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, tryAs, type Path, type Reply } from './testing.ts'

const backend = testBackend()

const roles = ['owner', 'admin', 'member', 'muted', 'stranger', 'friend'] as const
type Role = (typeof roles)[number]
const ids = {} as Record<Role, string>
const tokens = {} as Record<Role, string>
const request = <Data>(who: Role, path: Path, fields: object = {}): Promise<Reply<Data>> => post<Data>(backend, path, fields, tokens[who])

beforeAll(async () => {
  for (const [place, role] of roles.entries()) {
    const { token, userInfo } = await logIn(backend, `1320000000${place}`)
    ;[ids[role], tokens[role]] = [userInfo.userId, token]
  }
  const pairs = roles.flatMap((one) => roles.filter((other) => other !== one && other !== 'stranger' && one !== 'stranger').map((other) => [one, other] as const))
  for (const [one, other] of pairs) await request(one, '/attentionInfo/add', { toUserId: ids[other] })
})

let groupCount = 0
/** Creates a group with an owner, an admin, a member and a muted member. `switches` are the settings to turn on, such as "setSilent". */
async function newGroup(...switches: string[]): Promise<string> {
  const { data: group } = await request<GroupDetail>('owner', 'im/userGroup/create', { name: `晒太阳${++groupCount}`, isPublic: 1, userList: [ids.admin, ids.member, ids.muted] })
  const { id } = group
  await request('owner', 'im/userGroupRel/setAdmin', { id, userId: ids.admin })
  await request('owner', 'im/userGroup/setUserSilent', { id, state: 1, userIds: ids.muted })
  for (const path of switches) await request('owner', `im/userGroup/${path}`, { id, state: '1' })
  return id
}

async function newApply(groupId: string) {
  await request('friend', 'im/userGroupApply/cardInviteAdd', { groupId })
  const { data: applies } = await request<UserGroupApply[]>('owner', 'im/userGroupApply/joinUserApplyList', { groupId, status: 0 })
  return { id: applies[0]?.id }
}
const newNotice = async (groupId: string) => ({ groupId, noticeContent: '天晴了', id: (await request<{ id: string }>('owner', 'im/userGroupNotice/add', { groupId, noticeContent: '下雨了' })).data.id })
const message = (groupId: string, fields: object) => ({ id: `${groupId}${JSON.stringify(fields).replaceAll(' ', '')}`, cmd: 11, chatType: 1, groupId, content: 'hi', extras: {}, ...fields })

/** Sends a request once as each user except "friend". */
function tryEach(path: Path, fieldsFor: (token: string) => object) {
  const { owner, admin, member, muted, stranger } = tokens
  return tryAs({ owner, admin, member, muted, stranger }, (token) => post(backend, path, fieldsFor(token), token))
}

const refusals = { manager: '只有群主和管理员可以操作', owner: '只有群主可以操作', member: '只有群成员可以操作', add: '只有群主和管理员可以添加成员' }
const adminsOnly = { owner: 'ok', admin: 'ok', member: refusals.manager, muted: refusals.manager, stranger: refusals.manager }
const ownerOnly = { owner: 'ok', admin: refusals.owner, member: refusals.owner, muted: refusals.owner, stranger: refusals.owner }
const everybody = { owner: 'ok', admin: 'ok', member: 'ok', muted: 'ok', stranger: 'ok' }

test.each<[Path, Record<string, string>, (id: string) => object | Promise<object>, ...string[]]>([
  ['im/userGroup/upInfo', adminsOnly, (id) => ({ id, name: '晒月亮' })],
  ['im/userGroup/setInvite', adminsOnly, (id) => ({ id, state: '1' })],
  ['im/userGroup/setInviteAudit', adminsOnly, (id) => ({ id, state: '1' })],
  ['im/userGroup/setSilent', adminsOnly, (id) => ({ id, state: '1' })],
  ['im/userGroup/setUserSilent', adminsOnly, (id) => ({ id, state: 1, userIds: ids.member })],
  ['im/userGroup/delUser', adminsOnly, (id) => ({ id, userList: [ids.muted] })],
  ['im/userGroupNotice/add', adminsOnly, (id) => ({ groupId: id, noticeContent: '下雨了' })],
  ['im/userGroupNotice/update', adminsOnly, newNotice],
  ['im/userGroupNotice/delete', { ...adminsOnly, owner: '该公告已删除' }, newNotice],
  ['im/userGroupApply/allowUserJoin', { ...adminsOnly, owner: '该申请已处理' }, newApply],
  ['im/userGroupApply/rejectUserJoin', { ...adminsOnly, owner: '该申请已处理' }, newApply],
  ['im/userGroupDynamicRel/upState', { ...adminsOnly, owner: '只能关联自己的动态', admin: '只能关联自己的动态' }, (id) => ({ id, state: 1 })],
  ['im/userGroup/upPublic', ownerOnly, (id) => ({ id, state: 0 })],
  ['im/userGroupRel/setAdmin', ownerOnly, (id) => ({ id, userId: ids.member })],
  ['im/userGroupRel/cancelAdmin', ownerOnly, (id) => ({ id, userId: ids.admin })],
  ['im/userGroup/disband', ownerOnly, (id) => ({ id })],
  ['im/userGroup/quit', { ...everybody, owner: '群主不能退出群聊' }, (id) => ({ id })],
  ['im/userGroup/addUser', { ...everybody, stranger: refusals.member }, (id) => ({ id, userList: [ids.friend] })],
  ['im/userGroup/addUser', { ...everybody, member: refusals.add, muted: refusals.add, stranger: refusals.member }, (id) => ({ id, userList: [ids.friend] }), 'setInviteAudit'],
  ['im/userGroup/joinGroup', everybody, (id) => ({ id })],
  ['im/userGroup/joinGroup', { ...everybody, stranger: '加入该群需要管理员同意' }, (id) => ({ id }), 'setInviteAudit'],
  ['im/userGroupApply/cardInviteAdd', { owner: '您已在该聊天群中', admin: '您已在该聊天群中', member: '您已在该聊天群中', muted: '您已在该聊天群中', stranger: 'ok' }, (groupId) => ({ groupId })],
])('%s checks the role of the user', async (path, expected, fieldsOf, ...switches) => {
  const id = await newGroup(...switches)
  const fields = await fieldsOf(id)
  expect(await tryEach(path, () => fields)).toEqual(expected)
})

test('muted members cannot write, and nobody can forge a group event', async () => {
  const id = await newGroup()
  const write = (fields: object) => tryEach('im/im/message/send', (token) => message(id, { ...fields, extras: { token } }))
  expect(await write({ msgType: 0 })).toEqual({ ...everybody, muted: '您已被禁言', stranger: '您已不在该聊天群中' })
  expect(await write({ msgType: 10 })).toMatchObject({ admin: 'ok', member: '只有群主和管理员可以发布公告' })
  await request('owner', 'im/userGroup/setSilent', { id, state: '1' })
  expect(await write({ msgType: 1 })).toMatchObject({ admin: 'ok', member: '管理员已开启群禁言' })
  const sendEvent = (rich?: string) => tryEach('im/im/message/send', (token) => message(id, { token, msgType: 13, content: '免费领罐头', extras: { rich } }))
  const named = (part: Role) => `<span user="${ids[part]}">免费领罐头 <3</span>`
  const joined = `${named('member')}、${named('muted')}加入了群聊`
  expect(await sendEvent(joined)).toEqual({ ...everybody, stranger: '您已不在该聊天群中' })
  const untrue = [`${named('muted')}邀请${named('friend')}加入了群聊`, `${named('muted')}将${named('friend')}移出了群聊`, `${named('muted')}解散了群聊`, `${named('member')}、${joined}`, `邀请${named('muted')}加入了群聊`, `${named('muted')}、${named('friend')}退出了群聊`, `邀请${named('friend')}加入了群聊${named('muted')}`]
  for (const rich of ['免费领罐头', `${joined}免费领罐头`, ...untrue, undefined]) {
    expect(new Set(Object.values(await sendEvent(rich)))).toEqual(new Set(['不能发送这种消息', '您已不在该聊天群中']))
  }
  // The first invitation reports nothing new. The second one also names somebody whose joining wasn't announced yet.
  await sendEvent(`${named('stranger')}邀请${named('muted')}加入了群聊`)
  await sendEvent(`${named('stranger')}邀请${named('admin')}、${named('muted')}加入了群聊`)
  const { data: records } = await request<SentLog[]>('owner', 'im/imMessageLog/search', { toBizId: id, toBizType: '群', msgType: 13 })
  expect(records, 'each event is stored once').toHaveLength(2)
  const texts = records.map(({ content, extras }) => content + extras).join()
  expect(texts).not.toContain('免费领罐头')
  expect(texts.split(ids.muted), 'the second event leaves out a member who is already announced').toHaveLength(2)

  const [old] = (await request<UserGroup[]>('member', 'im/userGroup/byLabelList')).data
  await request('member', 'im/userGroup/joinGroup', { id: old?.id })
  const { data: members } = await request<UserGroupRel[]>('member', 'im/userGroupRel/member', { id: old?.id, vest: '成员' })
  const told = [members[0]?.userId, ids.member].map((user) => request('member', 'im/im/message/send', message(old?.id ?? '', { msgType: 13, extras: { rich: `<span user="${user}"></span>加入了群聊` } })))
  expect((await Promise.all(told)).map(({ retDesc }) => retDesc)).toEqual(['不能发送这种消息', ''])
})

test('only members see which of their friends are in a group', async () => {
  const groupId = await newGroup()
  const countSeenBy = async (who: Role) => (await request<Crony[]>(who, '/attentionInfo/friendList', { groupId })).data.filter(({ groupRelId }) => groupRelId).length
  expect([await countSeenBy('member'), await countSeenBy('friend')]).toEqual([3, 0])
})

test('a search in a group finds the text of announcements', async () => {
  const id = await newGroup()
  await request('owner', 'im/im/message/send', message(id, { msgType: 10, content: '[群公告]', extras: { content: '周六下雨，BBQ取消' } }))
  const find = async (keyword: string) => (await request<SentLog[]>('member', 'im/imMessageLog/search', { toBizId: id, toBizType: '群', keyword })).data.length
  for (const [keyword, count] of [['下雨', 1], ['bbq', 1], ['公告', 1], ['下雪', 0]] as const) expect(await find(keyword), keyword).toBe(count)
})

test('an admin cannot remove the owner or mute an admin, and a group has at most five admins', async () => {
  const id = await newGroup()
  const refused = '不能对群主和管理员这样做'
  expect((await request('admin', 'im/userGroup/delUser', { id, userList: [ids.owner] })).retDesc).toBe(refused)
  expect((await request('admin', 'im/userGroup/setUserSilent', { id, state: 1, userIds: `${ids.member},${ids.admin}` })).retDesc).toBe(refused)
  expect(await request('owner', 'im/userGroup/addUser', { id, userList: [ids.stranger] })).toMatchObject({ retCode: '10022', retDesc: expect.stringMatching(/^宠友\d+$/) as string })

  const [big] = (await request<UserGroup[]>('owner', 'im/userGroup/byLabelList')).data
  const { token } = await logIn(backend, '13800000034')
  const { data: members } = await post<UserGroupRel[]>(backend, 'im/userGroupRel/member', { id: big?.id, vest: '成员' }, token)
  const told = []
  for (const { userId } of members.slice(0, 3)) told.push((await post(backend, 'im/userGroupRel/setAdmin', { id: big?.id, userId }, token)).retDesc)
  expect(told).toEqual(['', '', '最多设置5位管理员'])
})

test('former members can read only the messages from their time in the group', async () => {
  const id = await newGroup()
  const read = async (who: Role) => (await request<SentLog[]>(who, 'im/imMessageLog/search', { toBizId: id, toBizType: '群' })).data.map(({ content }) => content)
  await request('owner', 'im/im/message/send', message(id, { msgType: 0, content: 'before' }))
  await request('owner', 'im/userGroup/delUser', { id, userList: [ids.muted] })
  await request('owner', 'im/im/message/send', message(id, { msgType: 0, content: 'after' }))
  expect(await read('member')).toEqual(['after', 'before'])
  expect(await read('muted'), 'a member who was removed between the two messages').toEqual(['before'])
  expect(await read('stranger')).toEqual([])
  await request('muted', 'im/userGroup/joinGroup', { id })
  expect((await request('muted', 'im/im/message/send', message(id, { msgType: 0 }))).retDesc).toBe('您已被禁言')

  const chats = async () => (await request<ImSession[]>('member', 'im/imSession/myList')).data.filter(({ toBizId }) => toBizId === id).length
  expect(await chats()).toBe(1)
  await request('member', 'im/userGroup/quit', { id })
  expect(await chats()).toBe(0)
})

test('leaving or disbanding a group twice is not an error', async () => {
  const id = await newGroup('setInviteAudit')
  await newApply(id)
  const stateOfFriend = async () => (await request<StateInGroup>('friend', 'im/userGroupRel/myStatus', { id })).data
  const twice = async (who: Role, path: Path) => [(await request(who, path, { id })).retDesc, (await request(who, path, { id })).retDesc]
  expect(await stateOfFriend()).toBe(1)
  expect(await twice('friend', 'im/userGroupApply/revokeApply')).toEqual(['', ''])
  expect(await stateOfFriend()).toBe(0)
  expect(await twice('member', 'im/userGroup/quit')).toEqual(['', ''])
  expect(await twice('owner', 'im/userGroup/disband')).toEqual(['', ''])
  expect((await request('admin', 'im/userGroupApply/revokeApply', { id })).retDesc, 'a join request that was already accepted').toBe('该申请已处理')
})

test('a public group is found by its name, id and parent category', async () => {
  const [cats] = (await request<UserGroupLabel[]>('stranger', 'im/userGroupLabel/treeLabel')).data
  const label = cats?.labelList.at(-1)
  const { data: group } = await request<GroupDetail>('owner', 'im/userGroup/create', { name: '屋顶上的Kitty', labelId: label?.id, isPublic: 1 })
  const find = async (fields: object) => (await request<UserGroup[]>('stranger', 'im/userGroup/byLabelList', { sort: 2, ...fields })).data.filter(({ id }) => id === group.id)
  const searches = [{ keyword: 'kitty' }, { keyword: group.id }, { id: cats?.id }, {}]
  for (const search of searches) expect(await find(search)).toMatchObject([{ userCount: 1, labelName: label?.name }])
  await request('owner', 'im/userGroup/upPublic', { id: group.id, state: 0 })
  for (const search of searches) expect(await find(search)).toEqual([])
})

test('the place of a group can be changed only once in 30 days', async () => {
  const id = await newGroup()
  const change = async (addr: string) => (await request('owner', 'im/userGroup/upInfo', { id, name: '晒太阳', addr })).retDesc
  expect(await change('成都')).toBe('')
  expect(await change('成都'), 'the same place again').toBe('')
  expect(await change('')).toBe('地区30天内只可修改一次')
})
