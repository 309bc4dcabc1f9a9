// @vitest-environment node
import { randomUUID } from 'node:crypto'
import { expect, test } from 'vitest'
import type { UserFace } from '../src/api/face.ts'
import type { GroupDetail } from '../src/api/group.ts'
import type { ImSession, SentLog } from '../src/api/session.ts'
import { testBackend } from './testBackend.ts'
import { logIn } from './testing.ts'

const backend = testBackend()
let lastPhone = 13100000000

const codes = { ok: '000000', invalid: '100001', blocked: '10022', strangerLimit: '10023', notMember: '10026', tooManyCalls: '10029' } as const
const recallCodes = { done: 10000, refused: 10020 } as const

async function newUser() {
  const { token, userInfo, request } = await logIn(backend, String(++lastPhone))
  const chatsOf = async () => (await request<ImSession[]>('im/imSession/myList')).data
  return { id: userInfo.userId, name: userInfo.userName, token, request, chatsOf, follow: (toUserId: string) => request('/attentionInfo/add', { toUserId }) }
}
type Person = Awaited<ReturnType<typeof newUser>>

let count = 0
async function send(from: Person, to: Person | GroupDetail, fields: object = {}): Promise<{ id: string; code: string }> {
  const id = `message-${++count}`
  const target = 'request' in to ? { to: to.id, chatType: 2 } : { groupId: to.id, chatType: 1 }
  const { retCode } = await from.request('im/im/message/send', { id, cmd: 11, msgType: 0, content: 'hi', extras: {}, ...target, ...fields })
  return { id, code: retCode }
}

async function createGroup(owner: Person, ...members: Person[]) {
  for (const member of members) await Promise.all([owner.follow(member.id), member.follow(owner.id)])
  return (await owner.request<GroupDetail>('im/userGroup/create', { name: '晒太阳', userList: members.map(({ id }) => id) })).data
}
const textsOf = async (person: Person, other: Person) =>
  (await person.request<SentLog[]>('im/imMessageLog/search', { toBizId: other.id, toBizType: '用户', order: 'asc' })).data.map(({ content }) => content)

test('a user can send three messages to a stranger until the stranger replies', async () => {
  const [one, other] = [await newUser(), await newUser()]
  expect((await send(one, other, { msgType: 1 })).code).toBe(codes.strangerLimit)
  for (const expected of [codes.ok, codes.ok, codes.ok, codes.tooManyCalls]) {
    const roomId = randomUUID()
    await one.request('/agora/createChannel', { channelName: roomId })
    expect((await send(one, other, { cmd: 22, msgType: 100, extras: { roomId } })).code).toBe(expected)
  }
  for (let record = 0; record < 4; record++) expect((await send(one, other, { msgType: 5, content: '[接听超时]' })).code).toBe(codes.ok)
  expect(await textsOf(other, one), 'one chat message for each call').toHaveLength(3)
  for (const expected of [codes.ok, codes.ok, codes.ok, codes.strangerLimit]) expect((await send(one, other)).code).toBe(expected)
  await send(other, one)
  expect((await send(one, other, { msgType: 1 })).code).toBe(codes.ok)
  await other.request('/userBlacklist/add', { toUserId: one.id })
  expect((await send(one, other)).code).toBe(codes.blocked)
  const roomId = randomUUID()
  await other.request('/agora/createChannel', { channelName: roomId })
  await send(other, one, { cmd: 22, msgType: 100, extras: { roomId } })
  expect((await send(one, other, { cmd: 22, msgType: 101 })).code, 'a caller must learn that the call was refused').toBe(codes.ok)
})

test('repeated, forged and too deeply nested messages are not stored', async () => {
  const [one, other] = [await newUser(), await newUser()]
  const { id } = await send(one, other, { content: 'first' })
  expect((await send(one, other, { id, content: 'again' })).code).toBe(codes.ok)
  expect((await send(other, one, { id, content: 'forged' })).code).toBe(codes.invalid)
  expect((await send(one, other, { extras: JSON.parse(`{"a":${'['.repeat(100)}${']'.repeat(100)}}`) as object })).code).toBe(codes.invalid)
  expect(await textsOf(other, one)).toEqual(['first'])
})

test('only members can write in a group, and only admins can mention everyone', async () => {
  const [owner, member, stranger] = [await newUser(), await newUser(), await newUser()]
  const group = await createGroup(owner, member)
  expect(group).toMatchObject({ userCount: 2, myRule: 63, myVest: '群主' })
  expect((await send(member, group)).code).toBe(codes.ok)
  expect((await send(stranger, group)).code).toBe(codes.notMember)
  expect((await stranger.request<GroupDetail>('im/userGroup/detail', { id: group.id })).data.myRule).toBeLessThan(0)
  await send(owner, group, { content: '@all', extras: { at: 'all' } })
  await send(owner, group, { content: 'broken', extras: { at: 5 } })
  expect(await member.chatsOf()).toMatchObject([{ toBizType: '群', userName: '晒太阳', unreadCount: 2, atMsgAll: 'true', lastMsgContent: 'broken' }])
  await send(member, group, { content: 'to all', extras: { at: `all,${owner.id}` } })
  expect(await owner.chatsOf(), 'only admins can mention everyone').toMatchObject([{ atMsgAll: 'false', atMsgId: `message-${count}`, lastMsgContent: 'to all' }])
})

test('members of a closed group can read only what was written while they were in it, until the group is opened', async () => {
  const [owner, member, newcomer] = [await newUser(), await newUser(), await newUser()]
  const group = await createGroup(owner)
  const readBy = async (person: Person) =>
    (await person.request<SentLog[]>('im/imMessageLog/search', { toBizId: group.id, toBizType: '群', order: 'asc' })).data.map(({ content }) => content)
  await send(owner, group, { content: 'before' })
  await member.request('im/userGroup/joinGroup', { id: group.id })
  expect(await member.chatsOf()).toMatchObject([{ unreadCount: 0, lastMsgContent: '' }])
  await send(owner, group, { content: 'during' })
  await member.request('im/userGroup/quit', { id: group.id })
  await send(owner, group, { content: 'while away' })
  await member.request('im/userGroup/joinGroup', { id: group.id })
  await send(owner, group, { content: 'after' })
  expect(await readBy(member)).toEqual(['during', 'after'])

  await owner.request('im/userGroup/upPublic', { id: group.id, state: 1 })
  await newcomer.request('im/userGroup/joinGroup', { id: group.id })
  const all = ['before', 'during', 'while away', 'after']
  for (const person of [member, newcomer]) expect(await readBy(person)).toEqual(all)
  await owner.request('im/userGroup/upPublic', { id: group.id, state: 0 })
  expect([await readBy(member), await readBy(newcomer)], 'after the group was closed again').toEqual([['during', 'after'], all])
})

test('reading, clearing or deleting a chat does not change it for the other user', async () => {
  const [one, other] = [await newUser(), await newUser()]
  const chat = { toId: one.id, toObj: '用户' }
  await other.request('im/imSession/openSession', chat)
  expect(await other.chatsOf()).toEqual([])
  await send(one, other, { content: 'old' })
  const [{ lastMsgDate } = {}] = await other.chatsOf()
  expect(await other.chatsOf()).toMatchObject([{ toBizId: one.id, unreadCount: 1 }])
  await other.request('im/imSession/openSession', chat)
  expect(await other.chatsOf()).toMatchObject([{ unreadCount: 0 }])
  await other.request('im/imSession/cleanMsg', chat)
  expect(await other.chatsOf(), 'the cleared chat keeps its place in the list').toMatchObject([{ lastMsgContent: '', lastMsgDate }])
  await send(one, other, { content: 'new' })
  expect(await textsOf(other, one)).toEqual(['new'])
  expect(await textsOf(one, other)).toEqual(['old', 'new'])
  await other.request('im/imSession/byObjDel', chat)
  expect(await other.chatsOf()).toEqual([])
  expect(await one.chatsOf()).toHaveLength(1)
  await send(one, other)
  expect(await other.chatsOf()).toMatchObject([{ unreadCount: 1 }])
})

test('a message can be recalled by its author or by a group admin', async () => {
  const [owner, member] = [await newUser(), await newUser()]
  const request = ({ token }: Person, body: string) =>
    fetch(`${backend.address}/api/custom/message/recall`, { method: 'POST', headers: { 'content-type': 'application/json', token }, body })
  const recall = async (person: Person, recallId: string) => ((await (await request(person, JSON.stringify({ recallId }))).json()) as { code: number }).code
  expect((await request(member, '{"recallId')).status).toBe(400)
  const { id } = await send(owner, member, { content: 'oops' })
  expect(await recall(member, id)).toBe(recallCodes.refused)
  for (let sent = 0; sent < 2; sent++) expect(await recall(owner, id)).toBe(recallCodes.done)
  const { code } = await send(owner, member, { msgType: 9, extras: { recallId: id } })
  expect(code).toBe(codes.invalid)
  expect(await textsOf(member, owner)).toEqual(['撤回了一条消息'])
  const [notice] = (await member.request<SentLog[]>('im/imMessageLog/search', { toBizId: owner.id, toBizType: '用户' })).data
  expect(await recall(owner, notice?.id ?? ''), 'the message about the recall').toBe(recallCodes.refused)
  const group = await createGroup(owner, member)
  const [byOwner, byMember] = [await send(owner, group), await send(member, group)]
  expect(await recall(member, byOwner.id)).toBe(recallCodes.refused)
  expect(await recall(owner, byMember.id)).toBe(recallCodes.done)
  const { id: left } = await send(member, group)
  await member.request('im/userGroup/quit', { id: group.id })
  expect(await recall(member, left)).toBe(recallCodes.refused)
  const { id: last } = await send(owner, group)
  await owner.request('im/userGroup/disband', { id: group.id })
  expect(await recall(owner, last), 'in a dissolved group').toBe(recallCodes.done)
})

test('a forwarded message is sent only to its receivers', async () => {
  const [one, other, third] = [await newUser(), await newUser(), await newUser()]
  const group = await createGroup(one, other)
  const relayList = [{ msgId: 'relayed', toBizId: third.id, toBizType: '用户' }]
  await one.request('im/im/relay', { chatType: 1, groupId: group.id, msgType: 0, content: 'for one alone', relayList })
  expect((await other.chatsOf()).map(({ toBizType }) => toBizType)).toEqual(['群'])
  expect(await textsOf(third, one)).toEqual(['for one alone'])
  expect((await send(one, other, { id: `relayed ${third.id}` })).code).toBe(codes.invalid)
})

test('a message is forwarded to nobody if one of the receivers cannot get it', async () => {
  const [one, other, third] = [await newUser(), await newUser(), await newUser()]
  const group = await createGroup(other, third)
  const to = (toBizType: string, toBizId: string) => ({ msgId: `relayed-${++count}`, toBizId, toBizType })
  const relay = async (...relayList: object[]) => (await one.request('im/im/relay', { msgType: 1, content: '[图片]', relayList })).retDesc
  await third.follow(one.id)
  const refusal = '对方未关注或回复你之前，最多只能发送3条文字消息'
  expect(await relay(to('用户', third.id), to('用户', other.id))).toBe(`${other.name}：${refusal}`)
  expect(await relay(to('用户', third.id), to('群', group.id))).toBe('晒太阳：您已不在该聊天群中')
  expect(await relay(to('用户', other.id))).toBe(refusal)
  await one.request('im/imSession/upUserNote', { toBizId: other.id, toBizType: '用户', name: '阿福' })
  expect(await relay(to('用户', third.id), to('用户', other.id)), 'the name that the user has given the chat').toBe(`阿福：${refusal}`)
  expect(await textsOf(third, one)).toEqual([])
})

test('stickers keep the order that the user has chosen', async () => {
  const [one, other] = [await newUser(), await newUser()]
  const faces = async () => (await one.request<UserFace[]>('im/userFace/myList')).data.map(({ id }) => id)
  const add = async (imgUrl: string) => (await one.request<UserFace>('im/userFace/add', { imgUrl, imgWidth: 1, imgHeight: 1 })).data.id
  const [a, b, c] = [await add('a'), await add('b'), await add('c')]
  await one.request('im/userFace/batchUpdateSort', { faceIds: [b, a] })
  await other.request('im/userFace/delete', { ids: a })
  expect(await faces()).toEqual([b, a, c])
  await one.request('im/userFace/delete', { ids: `${a},${b}` })
  expect(await faces()).toEqual([c])
})
