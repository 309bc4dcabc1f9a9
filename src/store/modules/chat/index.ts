import { defineStore } from 'pinia'
import { ref, watch } from 'vue'
import { ConversationType, type2Biz } from '@/api/conversationType'
import type { Dictate, ImMessage, LocalFields, MsgType, ReadReceipt } from '@/api/imMessage'
import { activeByTo } from '@/api/session'
import { appEvents } from '@/appEvents'
import IM, { connectEnum, dictateTypes, msgTypes } from '@/IM'
import type { Conversation } from '@/IM/Conversation'
import { clearDC, groupDB, userDB } from '@/IM/dataCenter'
import { origin2Ins } from '@/IM/User'
import { onNetworkChange } from '@/platform/network'
import { clearNotifications } from '@/platform/notifications'
import type { MessageDraft } from '@/socket/commands'
import { unreadMessages } from '@/store'
import { whenIdle } from '@/utils/delay'
import { followSession, useUserStore } from '../user'
import { announce } from './announce'
import { createCalls } from './calls'
import { createConversations, type Chat } from './conversations'
import { createFaces } from './faces'
import { Outbox } from './outbox'
import { getPool, poolSize } from './pools'
import { Room } from './room'

/** Milliseconds between two signals that an open room was read. */
const pause = 1000
/** As many chats as the list shows at first. */
const aheadCount = 10

interface OpenRoom {
  room: Room
  /** One for each page that shows it, which says whether the user sees it now. */
  viewers: Set<() => boolean>
  /** Runs until the user's other phones hear that it was read. */
  telling?: ReturnType<typeof setTimeout>
}

const always = () => true

/** What a person sends: the message's kind and contents, and its file where it has one. */
export type NewMessage<Type extends MsgType = MsgType> = Pick<MessageDraft<Type>, 'msgType' | 'content' | 'extras'> & Pick<LocalFields, 'localUrl' | 'localThumb'>

/**
 * The chats of whoever is logged in. From its first use on the store follows the session and stays connected. There is one
 * object for each conversation and each message, which lists, rooms and calls share; it changes in place, and the store keeps
 * it on the phone.
 *
 * A list shows `conversations` and asks for more with `fetchConversationList`. A room holds what `openRoom` gives and sends
 * with `sendMessage`; what arrives stands in its list by itself.
 */
export const useChatStore = defineStore('chat', () => {
  const user = useUserStore()
  /** Whose chats these are. */
  let owner = ''
  const rooms = new Map<string, OpenRoom>()
  const online = ref(false)
  const calls = createCalls(() => owner)
  const faces = createFaces()
  let outbox: Outbox | undefined

  const list = createConversations({ owner: () => owner, isSeen, onSave: () => outbox?.saveDue() })
  const { conversationMap, conversations, hold, count, showLast, save, setConversation, fetchConversation, fetchConversationList } = list
  watch(
    () => conversations.value.reduce((sum, { unread }) => sum + unread, 0),
    (sum) => (unreadMessages.value = sum),
  )

  // ——— The session ———

  IM.events.on('message', receiveMessage)
  IM.events.on('penetrate', receivePenetrate)
  IM.events.on('read', receiveRead)
  appEvents.on('chat_removed', list.removeConversation)
  IM.events.on('status', (status) => {
    online.value = status === connectEnum.online
    for (const { room } of rooms.values()) {
      if (online.value) void room.fill()
      else room.lose()
    }
    // What came meanwhile counts before anybody has opened the list.
    if (online.value) fetchConversationList().then(fillAhead).catch(() => {})
  })

  /** Brings back what the phone has kept, and connects. The client goes on trying when this fails. */
  async function loginChat() {
    const { token, userId } = user
    if (!token || !userId) throw new Error('用户未登录,不能创建聊天')
    if (!owner) begin(userId)
    const answer = await IM.login({ token, userId })
    if (!answer) throw new Error('连接失败')
    return answer
  }

  function begin(userId: string) {
    owner = userId
    list.restore()
    outbox = new Outbox(owner, (id, message) => {
      const conversation = conversationMap.get(id)
      if (conversation) showLast(conversation, message)
      save()
    })
    outbox.resume()
  }

  /** Nothing of the user stays here, and nothing of theirs goes out any more. */
  function logoutChat() {
    IM.logout()
    list.saveNow()
    outbox?.end()
    outbox = undefined
    owner = ''
    list.clear()
    clearDC()
    for (const open of rooms.values()) {
      clearTimeout(open.telling)
      open.telling = undefined
      open.room.begin()
    }
    faces.resetFaces()
    calls.end()
    void clearNotifications()
  }

  // ——— Messages ———

  /** Writes a message into a chat, where it stands at once. It goes out with `deliver`. */
  function writeMessage<Type extends MsgType>({ id, type }: Chat, { localUrl, localThumb, ...draft }: NewMessage<Type>) {
    const isGroup = type === ConversationType.Group
    const message = IM.createMessage({ ...draft, chatType: type, [isGroup ? 'groupId' : 'to']: id }) as ImMessage
    const { avatarUrl: avatar, userName: nick } = user.userInfo
    Object.assign(message, { avatar, nick, status: 'success', errMsg: '', localUrl, localThumb })
    if (draft.msgType !== msgTypes.INFORM) message.readBody = { readCount: 0, unreadCount: isGroup ? Math.max(groupDB.get(id).userCount - 1, 0) : 1 }
    getPool(id).write(message)
    if (!rooms.has(id)) getPool(id).trim(poolSize)
    showLast(hold(id, type), message)
    save()
    return message as ImMessage<Type>
  }

  /** What comes too late for its writer's session goes out under nobody else's name. */
  function deliver(message: ImMessage) {
    if (message.from === owner) outbox?.deliver(chatOf(message), message)
  }

  /** Sees to it that a written message goes out as it is now, should the app end before its `deliver`. */
  function prepare(message: ImMessage) {
    if (message.from === owner) outbox?.prepare(chatOf(message), message)
  }

  /** A written message won't be sent after all. */
  function giveUp(message: ImMessage, reason: string) {
    outbox?.giveUp(chatOf(message), message, reason)
  }

  /** The user takes away what has failed. */
  function forget(message: ImMessage) {
    const id = chatOf(message)
    const pool = getPool(id)
    outbox?.clear(id, message.id)
    pool.drop(message.id)
    const conversation = conversationMap.get(id)
    const last = pool.rows.value.at(-1)
    if (conversation && last) showLast(conversation, last)
    else if (conversation) conversation.lastMessage = ''
    save()
  }

  /** Writes a message and sees to it that it arrives, now or when the network is back. Its `status` tells how it goes. */
  function sendMessage<Type extends MsgType>(chat: Chat, draft: NewMessage<Type>) {
    const message = writeMessage(chat, draft)
    deliver(message as ImMessage)
    appEvents.emit('message_sent')
    return message
  }

  /** The user has cleared the records of a chat, up to a time that the server has given. */
  function removeHistory({ id, type }: Chat, clearTime: number) {
    getPool(id).clear()
    outbox?.clear(id)
    setConversation({ id, type, clearTime, lastMessage: '', unread: 0, mention: '', mentionAll: false })
    const open = rooms.get(id)
    open?.room.begin()
    void open?.room.fill()
  }

  function receiveMessage(pushed: ImMessage) {
    const id = chatOf(pushed)
    if (!owner || !id) return
    const pool = getPool(id)
    const isKnown = Boolean(pool.get(pushed.id))
    const message = pool.take(pushed)
    const open = rooms.get(id)
    open?.room.receive(message)
    const conversation = hold(id, pushed.chatType)
    // The echo of an own message only brings its time, and the first one in a chat also means that the server has a record now.
    if (isKnown) {
      showLast(conversation, message)
      if (!conversation.sid) fetchConversation(conversation).catch(() => {})
      return
    }
    count(conversation, message)
    if (!open) pool.trim(poolSize)
    else if (isSeen(id)) tellReading(open)
    save()
    void tell(conversation, message)
  }

  /** The server's record brings the name and whether the chat is muted, so the sound waits for it. */
  async function tell(conversation: Conversation, message: ImMessage) {
    if (!conversation.sid) await fetchConversation(conversation).catch(() => {})
    if (conversationMap.get(conversation.id) === conversation) announce(conversation, message, message.from === owner)
  }

  function receiveRead({ toObjType, toObjId, userId, msgId }: ReadReceipt) {
    const message = getPool(toObjType === ConversationType.Group ? toObjId : userId).get(msgId)
    if (!message?.readBody) return
    const { readCount, unreadCount } = message.readBody
    message.readBody = { readCount: readCount + 1, unreadCount: Math.max(unreadCount - 1, 0) }
  }

  function receivePenetrate(dictate: Dictate) {
    if (!owner) return
    const { from } = dictate
    if (dictate.msgType === dictateTypes.readConv) {
      const conversation = from === owner && conversationMap.get(dictate.extras.id)
      if (conversation) setConversation({ id: conversation.id, unread: 0 })
    } else if (dictate.msgType === dictateTypes.delMsg) {
      const pool = getPool(chatOf(dictate))
      // Only who wrote a message can take it away from others.
      if (pool.get(dictate.extras.msgId)?.from === from) pool.drop(dictate.extras.msgId)
      save()
    } else if (dictate.msgType === dictateTypes.upMsgCount) user.fetchUnread().catch(() => {})
    else if (dictate.to === owner) calls.receive(dictate)
  }

  function chatOf({ chatType, groupId, from, to }: ImMessage | Dictate): string {
    if (chatType === ConversationType.Group) return groupId ?? ''
    return (from === owner ? to : from) ?? ''
  }

  /** Takes a chat out of the list, in all windows of this browser. */
  function removeConversation(id: string) {
    appEvents.emit('chat_removed', id)
  }

  // ——— Rooms ———

  /**
   * Opens a chat until `closeRoom`. Its list is there at once and stays complete; while the user sees it, nothing in it counts
   * as unread, on their other phones neither.
   */
  function openRoom(id: string, type: ConversationType, viewer = always): Room {
    const open = rooms.get(id) ?? { room: createRoom({ id, type }), viewers: new Set() }
    open.viewers.add(viewer)
    rooms.set(id, open)
    void open.room.fill()
    readRoom(open.room)
    if (!conversationMap.has(id)) fetchConversation({ id, type }).catch(() => {})
    return open.room
  }

  function isSeen(id: string): boolean {
    return [...(rooms.get(id)?.viewers ?? [])].some((sees) => sees())
  }

  /** The user sees the room, or no longer: what came until then was read. */
  function readRoom(room: Room) {
    const open = rooms.get(room.id)
    if (!open) return
    if (!isSeen(room.id)) return open.telling && sayRead(open)
    if (conversationMap.get(room.id)?.unread) tellReading(open)
    markRead(room)
  }

  const createRoom = ({ id, type }: Chat) => new Room(id, type, () => conversationMap.get(id)?.clearTime ?? 0)

  /** Brings the last messages of the first chats, one chat at a time, so that a room is full when it opens. */
  async function fillAhead() {
    const reader = owner
    for (const { id, type, lastTime = 0 } of conversations.value.slice(0, aheadCount)) {
      await whenIdle()
      if (owner !== reader || !online.value) return
      if (rooms.has(id) || (getPool(id).newest?.createTime ?? 0) >= lastTime) continue
      await createRoom({ id, type }).fill()
      if (!rooms.has(id)) getPool(id).trim(poolSize)
      save()
    }
  }

  function closeRoom(room: Room, viewer = always) {
    const open = rooms.get(room.id)
    open?.viewers.delete(viewer)
    if (!open || open.viewers.size) return
    // Later it would also clear what comes from now on.
    if (open.telling) sayRead(open)
    if (!conversationMap.get(room.id)?.unread) markRead(room)
    rooms.delete(room.id)
    room.pool.trim(poolSize)
    save()
  }

  function markRead({ id, type }: Room) {
    if (!owner) return
    const conversation = conversationMap.get(id)
    // The newest message may have been taken away since.
    const readTime = Math.max(conversation?.readTime ?? 0, getPool(id).newest?.createTime ?? 0)
    if (conversation) setConversation({ id, unread: 0, mention: '', mentionAll: false, readTime })
    activeByTo(id, type2Biz(type)).catch(() => {})
  }

  /** The user's other phones and windows hear that the chat was read. */
  function tellReading(open: OpenRoom) {
    open.telling ??= setTimeout(() => sayRead(open), pause)
  }

  function sayRead(open: OpenRoom) {
    clearTimeout(open.telling)
    open.telling = undefined
    const { id, type } = open.room
    IM.dictate({ to: owner, msgType: dictateTypes.readConv, content: '会话已读', extras: { id, type } }).catch(() => {})
  }

  watch(
    () => user.userInfo,
    (info) => info.userId && userDB.set(info.userId, origin2Ins({ ...info, userId: info.userId })),
    { immediate: true },
  )
  followSession(() => {
    loginChat().catch((reason: unknown) => console.warn('The chat server is out of reach', reason))
    return logoutChat
  })
  appEvents.on('appShow', () => IM.oneHeart())
  appEvents.on('appHide', list.saveNow)
  onNetworkChange((type) => type !== 'none' && IM.oneHeart())

  return {
    conversationMap, conversations, unread: list.unread, online, channel: calls.channel, faces: faces.faces,
    loginChat, logoutChat,
    setConversation, removeConversation, setDraft: list.setDraft, draftOf: list.draftOf, fetchConversationList, fetchConversation,
    sendMessage, writeMessage, prepare, deliver, giveUp, forget, removeHistory, openRoom, readRoom, closeRoom,
    receiveMessage, receiveRead, receivePenetrate,
    setChannel: calls.setChannel, closeChannel: calls.closeChannel, decideOnCall: calls.decide, setFaces: faces.setFaces, moreFaces: faces.moreFaces,
  }
})
