import { IDBFactory } from 'fake-indexeddb'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ConversationType } from '@/api/conversationType'
import { dictateTypes, msgTypes, type CallOffer } from '@/api/imMessage'
import type { ImSession } from '@/api/session'
import type { UserInfo } from '@/api/user'
import { FakeSocket, fakeSockets } from '@/socket/testing'

/** A request of the app. The test decides when and how the server responds. */
interface Call {
  path: string
  token: string
  fields: Record<string, unknown>
  reply(data?: unknown, retCode?: string): Promise<void>
  fail(): Promise<unknown>
}
let calls: Call[]
/** The stores and events of the started app. */
let app: Awaited<ReturnType<typeof start>>

/** Starts or restarts the app. Only the data in the phone's storage remains. */
async function start() {
  vi.resetModules()
  setActivePinia(createPinia())
  const storage = await import('@/platform/storage')
  await storage.load()
  const { limits } = await import('./outbox')
  limits.pause = 10
  const { useUserStore } = await import('../user')
  const { useChatStore } = await import('.')
  return { user: useUserStore(), chat: useChatStore(), ...(await import('@/appEvents')), ...(await import('@/store')) }
}

const { Single, Group } = ConversationType
const amy = { token: 'A', userInfo: { userId: '12', userName: 'Amy', avatarUrl: 'amy.webp' } as UserInfo }
const bob = { token: 'B', userInfo: { userId: '13', userName: 'Bob', avatarUrl: 'bob.webp' } as UserInfo }
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))

beforeEach(async () => {
  calls = []
  fakeSockets()
  vi.stubGlobal('indexedDB', new IDBFactory())
  // With a BroadcastChannel, the app of the previous test would act as another window of this test's app.
  Reflect.deleteProperty(globalThis, 'BroadcastChannel')
  vi.stubGlobal('fetch', (url: string, { headers, body = '{}' }: { headers: { token: string }; body?: string }) => {
    return new Promise<Response>((resolve, reject) => {
      const reply = async (data?: unknown, retCode = '000000') => {
        resolve(new Response(JSON.stringify({ retCode, retDesc: 'no', data })))
        await settled()
      }
      const fail = () => {
        reject(new TypeError('no network'))
        return settled()
      }
      calls.push({ path: new URL(url).pathname.replace(/\/api\/(im|main)/, ''), token: headers.token, fields: JSON.parse(body) as Call['fields'], reply, fail })
    })
  })
  app = await start()
  await app.user.login(amy)
  FakeSocket.last.letIn()
})

/** Ends the session, because its requests could otherwise disturb the next test. */
afterEach(() => app.chat.logoutChat())

const requests = (path: string) => calls.filter((call) => call.path === path)

async function called(path: string): Promise<Call> {
  await settled()
  const call = requests(path).at(-1)
  if (!call) throw new Error(`There was no request to ${path}`)
  return call
}

let time = 1000
const message = (fields: object) => ({ id: String(++time), from: '13', to: '12', cmd: 11, chatType: 2, msgType: 0, content: 'hi', extras: {}, createTime: time, ...fields })
function push(fields: object = {}) {
  const data = message(fields)
  FakeSocket.last.say(11, { data })
  return data
}
const signal = (fields: object) => FakeSocket.last.say(22, { data: { ...message({ cmd: 22 }), ...fields } })
const session = (fields: Partial<ImSession> = {}) => ({ id: 's', toBizId: '13', toBizType: '用户', userName: 'Bob', avatarUrl: '', unreadCount: 1, lastMsgContent: 'hi', lastMsgDate: time, ...fields })
const texts = (id = '13') => app.chat.openRoom(id, Single).pool.rows.value.map(({ content }) => content)

test('shows the first message of a new chat at once, and fetches the record of the chat once', async () => {
  push()
  const row = app.chat.conversationMap.get('13')
  expect(row).toMatchObject({ unread: 1, lastMessage: 'hi', name: '' })
  const asked = await called('/imSession/byUserIdDetail')
  push({ content: 'are you there' })
  await settled()
  expect(requests(asked.path)).toHaveLength(1)
  await asked.reply(session({ lastMsgDate: time - 1 }))
  expect(app.chat.conversationMap.get('13')).toBe(row)
  expect(row).toMatchObject({ unread: 2, lastMessage: 'are you there', name: 'Bob' })
  expect(app.unreadMessages.value).toBe(2)
})

test('a sent message adds its chat to the list, but clearing the history of a chat does not', async () => {
  app.chat.removeHistory({ id: '99', type: Single }, time)
  app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'hello' })
  const sent = await called('/im/message/send')
  await sent.reply()
  push({ ...sent.fields })
  await (await called('/imSession/byUserIdDetail')).reply(session({ lastMsgContent: 'hello' }))
  expect(app.chat.conversations).toMatchObject([{ id: '13', name: 'Bob', lastMessage: 'hello' }])
  app.chat.removeHistory({ id: '13', type: Single }, time)
  expect(app.chat.conversations).toMatchObject([{ id: '13', lastMessage: '' }])
})

test('messages that the user has cleared on another phone disappear, but not one that could not be sent', async () => {
  const cleared = push()
  app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'failed' })
  await (await called('/im/message/send')).reply(undefined, '10022')
  push({ content: 'later' })
  await (await called('/imSession/byUserIdDetail')).reply(session({ delMsgTime: cleared.createTime, lastMsgContent: 'later' }))
  expect(texts()).toEqual(['failed', 'later'])
})

test('counts a repeated message once, and removes a recalled one', () => {
  const first = push()
  FakeSocket.last.say(11, { data: first })
  expect(app.chat.conversationMap.get('13')?.unread).toBe(1)
  push({ msgType: msgTypes.RECALL, content: 'recalled', extras: { recallId: first.id } })
  expect(app.chat.conversationMap.get('13')?.unread).toBe(1)
  FakeSocket.last.say(11, { data: first })
  expect(texts()).toEqual(['recalled'])
})

test('recalling an unread message does not change the unread count, even if the message was not loaded', () => {
  push()
  app.chat.setConversation({ id: '13', unread: 12 })
  push({ msgType: msgTypes.RECALL, extras: { recallId: 'an early message' } })
  expect(app.chat.conversationMap.get('13')?.unread).toBe(12)
})

test('skips invalid messages and chats, and keeps the others', async () => {
  const room = app.chat.openRoom('13', Single)
  const broken = [null, 'text', message({ id: undefined }), message({ createTime: undefined })]
  const odd = message({ extras: 'text', content: null })
  await settled()
  const rows = [message({ content: 'kept' }), odd, ...broken, ...Array.from({ length: 14 }, () => message({ createTime: 900 }))]
  FakeSocket.last.say(20, { data: { friends: { 13: rows } } })
  await settled()
  for (const data of broken) FakeSocket.last.say(11, { data })
  push({ extras: { at: 5 }, content: 'pushed' })
  await (await called('/imSession/myList')).reply([null, {}, session()])
  expect(texts().slice(-3)).toEqual(['', 'kept', 'pushed'])
  expect(room.pool.rows.value).toHaveLength(17)
  expect(room.state.nomore).toBe(false)
  expect(app.chat.conversations).toMatchObject([{ id: '13', name: 'Bob' }])
})

test('works with a server that sends ids as numbers', async () => {
  const room = app.chat.openRoom('13', Single)
  const own = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'hello' })
  const row = { ...message({ id: 7, from: 13, to: 12, chatType: '2', content: 'old' }), createTime: 5 }
  await settled()
  FakeSocket.last.say(20, { data: { friends: { 13: [row] } } })
  await settled()
  for (const id of [7, 8, 8]) push({ id, from: 13, to: 12, content: String(id) })
  FakeSocket.last.say(25, { data: { toObjType: '2', toObjId: 12, userId: 13, msgId: own.id } })
  push({ id: 9, from: 13, to: null, groupId: 5, chatType: '1' })
  app.chat.setChannel({ channelId: '1', isAudio: true, userId: '13' })
  signal({ from: 13, to: 12, msgType: String(dictateTypes.cancelCall), extras: { roomId: 1 } })
  expect(room.pool.rows.value.map(({ id }) => id)).toEqual(['7', '8', own.id])
  expect(own.readBody?.unreadCount).toBe(0)
  expect(app.chat.conversations.map(({ id, type }) => [id, type])).toEqual([['13', Single], ['5', Group]])
  expect(app.chat.channel).toBeUndefined()
})

test('a chat without the time of its last message is last on the list', async () => {
  push()
  void app.chat.fetchConversationList()
  await (await called('/imSession/myList')).reply([session({ id: 't', toBizId: '14', unreadCount: 2, lastMsgDate: undefined }), session()])
  expect(app.chat.conversations).toMatchObject([{ id: '13' }, { id: '14', unread: 2 }])
})

test('read messages stay read if the server sends no times', async () => {
  const room = app.chat.openRoom('13', Single)
  for (const content of ['one', 'two']) push({ content })
  app.chat.closeRoom(room)
  push({ content: 'three' })
  void app.chat.fetchConversationList()
  await (await called('/imSession/myList')).reply([session({ lastMsgDate: undefined })])
  expect(app.chat.conversations).toMatchObject([{ unread: 1, lastMessage: 'three', lastTime: time }])
})

test('loads new messages before the user opens the chat, but not those that are already known', async () => {
  const asked = () => FakeSocket.last.sent.filter(({ cmd }) => cmd === 19).map(({ fromUserId }) => fromUserId)
  push({ from: '14' })
  const last = message({ content: 'old' })
  await (await called('/imSession/myList')).reply([session(), session({ id: 't', toBizId: '14', lastMsgDate: time - 1 })])
  await vi.waitFor(() => expect(asked()).toEqual(['13']))
  FakeSocket.last.say(20, { data: { friends: { 13: [last] } } })
  await settled()
  expect(texts()).toEqual(['old'])
  expect(asked()).toEqual(['13'])
})

test.each([
  ['the user', true, { extras: { at: '5,12' } }],
  ['everybody', true, { extras: { at: 'all' } }],
  ['everybody, written by the user on another phone,', false, { from: '12', extras: { at: 'all' } }],
  ['another user with a longer id', false, { extras: { at: '123,5' } }],
])('a mention of %s marks the chat: %s', (_who, isMarked, fields) => {
  const { id } = push({ ...fields, groupId: 'g', to: undefined, chatType: 1 })
  expect(app.chat.conversationMap.get('g')?.mention).toBe(isMarked ? id : '')
})

test('another user can neither delete a message nor mark a chat as read', () => {
  const { id } = push({ groupId: 'g', chatType: 1 })
  const room = { chatType: 1, groupId: 'g' }
  signal({ ...room, from: '99', msgType: dictateTypes.delMsg, extras: { msgId: id } })
  signal({ from: '99', msgType: dictateTypes.readConv, extras: { id: 'g', type: 1 } })
  expect(app.chat.conversationMap.get('g')?.unread).toBe(1)
  expect(app.chat.openRoom('g', Group).pool.rows.value).toHaveLength(1)
  signal({ ...room, msgType: dictateTypes.delMsg, extras: { msgId: id } })
  expect(app.chat.openRoom('g', Group).pool.rows.value).toEqual([])
})

test('an open chat has no unread messages, even if the server reports some', async () => {
  push()
  const row = app.chat.conversationMap.get('13')
  const room = app.chat.openRoom('13', Single)
  expect(row?.unread).toBe(0)
  push()
  void app.chat.fetchConversationList()
  await (await called('/imSession/myList')).reply([session({ unreadCount: 5 })])
  expect(app.chat.conversations).toEqual([row])
  expect(row).toMatchObject({ unread: 0, name: 'Bob' })
  app.chat.closeRoom(room)
  push()
  expect(row?.unread).toBe(1)
})

test('a late response with the chat list restores neither deleted chats nor old unread counts', async () => {
  const asked = ['13', '14', '15'].map((from) => push({ from }))
  void app.chat.fetchConversationList()
  const late = await called('/imSession/myList')
  for (const id of ['14', '15']) app.chat.removeConversation(id)
  for (const from of ['15', '13']) push({ from })
  app.chat.closeRoom(app.chat.openRoom('13', Single))
  await late.reply(asked.map(({ from, createTime }) => session({ id: from, toBizId: from, lastMsgDate: createTime })))
  expect(app.chat.conversations).toMatchObject([{ id: '13', unread: 0 }, { id: '15', unread: 1 }])
})

test('messages that were read offline stay read, and the server is told', async () => {
  const room = app.chat.openRoom('13', Single)
  app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'nobody tells when this came' })
  await (await called('/im/message/send')).reply()
  app.chat.closeRoom(room)
  push()
  expect(app.chat.conversations).toMatchObject([{ unread: 1 }])
  app.chat.closeRoom(app.chat.openRoom('13', Single))
  const before = requests('/imSession/openSession').length
  for (const unreadCount of [1, 0]) {
    void app.chat.fetchConversationList()
    await (await called('/imSession/myList')).reply([session({ unreadCount })])
    expect(app.chat.conversations[0]?.unread).toBe(0)
    expect(requests('/imSession/openSession')).toHaveLength(before + 1)
  }
  void app.chat.fetchConversationList()
  await (await called('/imSession/myList')).reply([session({ unreadCount: 3, lastMsgDate: 0 })])
  expect(app.chat.conversations[0]?.unread, 'without the time of the last message, the count of the server applies').toBe(3)
})

test('a chat that is still open when another user logs in does not count as read by that user', async () => {
  const room = app.chat.openRoom('99', Single)
  await app.user.login(bob)
  const before = requests('/imSession/openSession').length
  app.chat.closeRoom(room)
  expect(requests('/imSession/openSession')).toHaveLength(before)
})

test('messages of an open chat stay unread until the user sees one of its pages', () => {
  let seen = 'upper'
  const [lower, upper] = ['lower', 'upper'].map((page) => () => seen === page)
  const room = app.chat.openRoom('13', Single, lower)
  app.chat.openRoom('13', Single, upper)
  const unread = () => app.chat.conversationMap.get('13')?.unread
  push()
  expect(unread()).toBe(0)
  seen = ''
  push()
  app.chat.closeRoom(room, upper)
  expect(unread()).toBe(1)
  seen = 'lower'
  app.chat.readRoom(room)
  expect(unread()).toBe(0)
})

test('a chat that was pinned and muted before its first message stays so, also on the server', async () => {
  app.chat.setConversation({ id: '13', type: Single, isTop: true, isMute: true })
  push()
  await (await called('/imSession/byUserIdDetail')).reply(session())
  expect(app.chat.conversationMap.get('13')).toMatchObject({ name: 'Bob', isTop: true, isMute: true })
  for (const path of ['/imSession/top', '/imSession/noDisturb']) expect((await called(path)).fields).toEqual({ id: 's', status: 1 })
})

test('shows a sent message at once, and repeats it with the same id until the server has it', async () => {
  const own = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'hello' })
  const next = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'again' })
  expect(texts()).toEqual(['hello', 'again'])
  expect(own.status).toBe('loading')
  const first = await called('/im/message/send')
  await first.fail()
  const second = await called('/im/message/send')
  expect(second).not.toBe(first)
  expect(second.fields.id).toBe(own.id)
  push({ content: 'meanwhile' })
  expect(texts()).toEqual(['meanwhile', 'hello', 'again'])
  await second.reply()
  FakeSocket.last.say(11, { data: message({ ...second.fields }) })
  expect(own).toMatchObject({ status: 'success', createTime: time })
  await (await called('/im/message/send')).reply(undefined, '10022')
  expect(next).toMatchObject({ status: 'error', errMsg: '对方已屏蔽你的消息' })
  expect(texts()).toEqual(['meanwhile', 'hello', 'again'])
  expect(requests('/im/message/send')).toHaveLength(3)
})

test('tells the user why a message was refused, unless the app itself has written it', async () => {
  const { notice } = await import('@/platform/notices')
  app.chat.sendMessage({ id: 'g', type: Group }, { msgType: msgTypes.TEXT, content: 'hello' })
  await (await called('/userGroup/detail')).reply({ id: 'g', userId: '13', myRule: 8 })
  await (await called('/im/message/send')).reply(undefined, '10028')
  expect(requests('/userGroup/detail')).toHaveLength(2)
  expect(notice.text).toBe('您已被禁言')
  notice.text = ''
  app.chat.sendMessage({ id: 'g', type: Group }, { msgType: msgTypes.INFORM, content: 'Amy加入了群聊', extras: { rich: '' } })
  await (await called('/im/message/send')).reply(undefined, '10028')
  app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.CALL, content: '[取消通话]', extras: { type: 'voice', duration: 0 } })
  await (await called('/im/message/send')).reply(undefined, '10023')
  expect(notice.text).toBe('')
})

test('keeps the drafts and unsent messages of other windows', async () => {
  const { get, set } = await import('@/platform/storage')
  void set('chat_draft_12', { 14: { txt: 'elsewhere' } })
  app.chat.setDraft({ id: '13', type: Single }, { txt: 'here' })
  expect(get('chat_draft_12')).toMatchObject({ 13: { txt: 'here' }, 14: { txt: 'elsewhere' } })

  const elsewhere = { id: '14', message: message({ content: 'elsewhere' }) }
  void set('chat_unsent_12', [elsewhere])
  app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'here' })
  expect(get('chat_unsent_12')).toMatchObject([elsewhere, { id: '13', message: { content: 'here' } }])
  await (await called('/im/message/send')).reply()
  app.appEvents.emit('appHide')
  expect(get('chat_unsent_12')).toEqual([elsewhere])
})

test('after a restart, sends the message about an interrupted call, but not while the call goes on in another window', async () => {
  const chat = { id: '13', type: Single }
  const msg = app.chat.writeMessage(chat, { msgType: msgTypes.CALL, content: '[语音通话]', extras: { type: 'voice', duration: 0 } })
  app.chat.prepare({ ...msg, content: '[取消通话]' })
  app.chat.logoutChat()
  await settled()
  let end = () => {}
  vi.stubGlobal('navigator', { ...navigator, locks: { request: (_name: string, use: () => unknown) => new Promise<void>((resolve) => (end = resolve)).then(use) } })
  app = await start()
  app.user.initUser().catch(() => {})
  await settled()
  expect(texts()).toEqual([])
  expect(requests('/im/message/send')).toEqual([])
  end()
  expect((await called('/im/message/send')).fields).toMatchObject({ id: msg.id, content: '[取消通话]' })
  expect(texts()).toEqual(['[取消通话]'])
  vi.unstubAllGlobals()
})

test('restores chats, drafts and unsent messages after a restart, but not for another user', async () => {
  push()
  const own = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'wait for me' })
  app.chat.setDraft({ id: '13', type: Single }, { txt: 'half a' })
  await (await called('/im/message/send')).fail()

  app.appEvents.emit('appHide')
  app.chat.logoutChat()
  await settled()
  app = await start()
  app.user.initUser().catch(() => {})
  expect(app.chat.conversations).toMatchObject([{ id: '13', lastMessage: 'wait for me', _draft: { txt: 'half a' } }])
  expect(texts()).toEqual(['hi', 'wait for me'])
  const before = calls.length
  await app.user.login(bob)
  // Pages that the previous user has left open can still call the store.
  app.chat.setDraft({ id: '13', type: Single, writer: '12' }, { txt: 'half a text' })
  app.chat.deliver(own)
  expect(app.chat.conversations).toEqual([])
  expect(texts()).toEqual([])
  await settled()
  await settled()
  expect(calls.slice(before).filter(({ path }) => path === '/im/message/send')).toEqual([])

  await app.user.login(amy)
  const sent = await called('/im/message/send')
  expect(sent.fields.id).toBe(own.id)
  expect(sent.token).toBe('A')
  expect(app.chat.conversationMap.get('13')?._draft?.txt).toBe('half a text')
})

test('sends a waiting picture after a restart', async () => {
  const disk = new Map<string, Blob>()
  const store = { put: async (key: string, file: Response) => void disk.set(key, await file.blob()), delete: (key: string) => disk.delete(key) }
  const match = (key: string) => Promise.resolve(disk.has(key) ? new Response(disk.get(key)) : undefined)
  vi.stubGlobal('caches', { open: () => Promise.resolve(store), match })
  const uploads: string[] = []
  const never = new Promise<string>(() => {})
  let hasNetwork = false
  vi.doMock('@/media', () => ({
    compressVideo: undefined, getVideoInfo: undefined, getVideoThumb: undefined, plainSound: undefined,
    uploadFile: async ({ file }: { file: string }) => {
      if (!hasNetwork) return never
      const { readFile } = await import('@/platform/localFiles')
      uploads.push(await (await readFile(file)).text())
      return 'https://cat.png'
    },
  }))
  app = await start()
  app.user.initUser().catch(() => {})
  const { keepFile } = await import('@/platform/localFiles')
  const localUrl = keepFile(new Blob(['a cat'], { type: 'image/png' }), 'cat.png')
  const own = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.IMG, content: '[图片]', extras: { imgUrl: '', width: 1, height: 1 }, localUrl })
  await settled()
  expect(disk.size).toBe(1)

  hasNetwork = true
  app = await start()
  app.user.initUser().catch(() => {})
  await vi.waitFor(() => expect(uploads).toEqual(['a cat']))
  const sent = await vi.waitFor(() => calls.find(({ fields }) => fields.id === own.id) ?? Promise.reject(new Error('The message was not sent')))
  expect(sent.fields).toMatchObject({ id: own.id, extras: { imgUrl: 'https://cat.png' } })
  await sent.reply()
  expect(disk.size).toBe(0)
})

test('the number of people who have not read a message never falls below zero', () => {
  const own = app.chat.sendMessage({ id: '13', type: Single }, { msgType: msgTypes.TEXT, content: 'hello' })
  const tell = (msgId: string) => FakeSocket.last.say(25, { data: { toObjType: 2, toObjId: '12', userId: '13', msgId } })
  ;[own.id, own.id, 'unknown'].forEach(tell)
  expect(own.readBody?.unreadCount).toBe(0)
})

test('a call that the server offers again does not ring again', async () => {
  const extras: CallOffer = { roomId: 'r', from: { userId: '13', userName: 'Bob', avatarUrl: '' }, isAudio: true }
  const { startPages } = await import('@/platform/pageStack')
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  const ring = () => signal({ msgType: dictateTypes.call, extras })
  ring()
  expect(app.chat.channel).toMatchObject({ channelId: 'r', userName: 'Bob' })
  ring()
  app.chat.closeChannel('r')
  ring()
  expect(app.chat.channel).toBeUndefined()
  expect(requests('/im/message/send')).toEqual([])
})

test('ignores signals about other calls or from other users during a call', () => {
  const offer = (roomId: string): CallOffer => ({ roomId, from: { userId: '13', userName: 'Bob', avatarUrl: '' }, isAudio: true })
  const heard: string[] = []
  for (const name of ['callBusy', 'callReject', 'callCancel'] as const) app.appEvents.on(name, () => heard.push(name))
  const call = { channelId: 'mine', isAudio: true, userId: '13' }
  const msg = app.chat.writeMessage({ id: '13', type: Single }, { msgType: msgTypes.CALL, content: '[语音通话]', extras: { type: 'voice', duration: 0 } })
  app.chat.setChannel({ ...call, msg })
  signal({ msgType: dictateTypes.busy, extras: offer('other') })
  signal({ msgType: dictateTypes.rejectCall, from: '99' })
  signal({ msgType: dictateTypes.rejectCall, extras: { roomId: 'the one before' } })
  signal({ msgType: dictateTypes.cancelCall, extras: offer('other') })
  signal({ msgType: dictateTypes.call, extras: { roomId: 'of nobody' } })
  expect(heard).toEqual([])
  expect(app.chat.channel?.channelId).toBe('mine')
  signal({ msgType: dictateTypes.rejectCall })
  app.chat.setChannel({ ...call, msg, isAnswered: true })
  signal({ msgType: dictateTypes.busy, extras: offer('mine') })
  expect(heard).toEqual(['callReject'])
  app.chat.setChannel(call)
  signal({ msgType: dictateTypes.cancelCall, extras: offer('mine') })
  expect(heard).toEqual(['callReject', 'callCancel'])
  expect(app.chat.channel).toBeUndefined()
  app.chat.setChannel(call)
  app.chat.decideOnCall(true)
  signal({ msgType: dictateTypes.timeoutCall, from: '12', extras: offer('mine') })
  expect(app.chat.channel?.channelId, 'the signal that stops the ringing on other phones does not end the call').toBe('mine')
})
