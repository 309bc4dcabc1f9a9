import { type2Biz, type ConversationType } from '@/api/conversationType'
import type { ImMessage } from '@/api/imMessage'
import { activeByTo } from '@/api/session'
import IM, { connectEnum, dictateTypes } from '@/IM'
import { whenIdle } from '@/utils/delay'
import type { Chat, Conversations } from './conversations'
import { getPool, poolSize } from './pools'
import { Room } from './room'

/** The delay before the user's other devices learn that a chat was read, in milliseconds. So one signal is enough for several messages. */
const pause = 1000
/** The number of chats at the top of the list whose messages are loaded before the user opens the chats. */
const aheadCount = 10

interface OpenRoom {
  room: Room
  /** The id of the user who has opened the room. */
  reader: string
  /** One function for each page that shows the room. The function returns whether the user sees that page now. */
  viewers: Set<() => boolean>
  /** The timer for the delayed signal to the user's other devices that the chat was read. */
  telling?: ReturnType<typeof setTimeout>
}

const always = () => true

/** Manages the open chats: loads missing messages, and marks a chat as read while the user sees the chat. */
export function createRooms(list: Conversations) {
  const { owner, conversationMap, conversations, setConversation, fetchConversation, fetchConversationList, save } = list
  const rooms = new Map<string, OpenRoom>()
  const createRoom = ({ id, type }: Chat) => new Room(id, type, () => conversationMap.get(id)?.clearTime ?? 0)

  IM.events.on('status', (status) => {
    for (const { room } of rooms.values()) {
      if (status === connectEnum.online) void room.fill()
      else room.lose()
    }
    // Loads the list even if no page shows it, because the tab bar shows whether there are unread messages.
    if (status === connectEnum.online) fetchConversationList().then(fillAhead).catch(() => {})
  })

  /** Loads the latest messages of the first chats in the list, so that these chats open without a delay. */
  async function fillAhead() {
    const reader = owner()
    for (const { id, type, lastTime = 0 } of conversations.value.slice(0, aheadCount)) {
      await whenIdle()
      if (owner() !== reader || IM.connectStatus !== connectEnum.online) return
      if (rooms.has(id) || (getPool(id).newest?.createTime ?? 0) >= lastTime) continue
      await createRoom({ id, type }).fill()
      trim(id)
      save()
    }
  }

  /**
   * Opens a chat and loads its missing messages. `viewer` returns whether the user sees the chat. If so, new messages count as read. When
   * the page closes, it must call `closeRoom` with the same `viewer`.
   */
  function openRoom(id: string, type: ConversationType, viewer = always): Room {
    const open = rooms.get(id) ?? { room: createRoom({ id, type }), reader: owner(), viewers: new Set() }
    open.viewers.add(viewer)
    rooms.set(id, open)
    void open.room.fill()
    readRoom(open.room)
    if (!conversationMap.has(id)) fetchConversation({ id, type }).catch(() => {})
    return open.room
  }

  function closeRoom(room: Room, viewer = always) {
    const open = rooms.get(room.id)
    open?.viewers.delete(viewer)
    if (!open || open.viewers.size) return
    // Tells the user's other devices now that the chat was read. A later signal would also mark newer messages as read there.
    if (open.telling) tellNow(open)
    // If another user has logged in meanwhile, that user hasn't read the chat.
    if (open.reader === owner() && !conversationMap.get(room.id)?.unread) markRead(room)
    rooms.delete(room.id)
    trim(room.id)
    save()
  }

  function isSeen(id: string): boolean {
    return [...(rooms.get(id)?.viewers ?? [])].some((sees) => sees())
  }

  /**
   * Called when a page with the chat appears or disappears. If the user sees the chat, marks it as read. If the user doesn't see the chat
   * any more, a delayed signal to the other devices is sent at once.
   */
  function readRoom(room: Room) {
    const open = rooms.get(room.id)
    if (!open) return
    if (!isSeen(room.id)) return open.telling && tellNow(open)
    if (conversationMap.get(room.id)?.unread) tellSoon(open)
    markRead(room)
  }

  function markRead({ id, type }: Room) {
    if (!owner()) return
    const conversation = conversationMap.get(id)
    // `readTime` must not go back if the newest message was deleted.
    const readTime = Math.max(conversation?.readTime ?? 0, getPool(id).newest?.createTime ?? 0)
    if (conversation) setConversation({ id, unread: 0, mention: '', mentionAll: false, readTime })
    activeByTo(id, type2Biz(type)).catch(() => {})
  }

  /** Tells the user's other devices and windows that the chat was read. */
  function tellNow(open: OpenRoom) {
    clearTimeout(open.telling)
    open.telling = undefined
    const { id, type } = open.room
    IM.dictate({ to: owner(), msgType: dictateTypes.readConv, content: '会话已读', extras: { id, type } }).catch(() => {})
  }

  function tellSoon(open: OpenRoom) {
    open.telling ??= setTimeout(() => tellNow(open), pause)
  }

  /** Called for each message from the server. If the user sees a new message, tells the user's other devices that the chat was read. */
  function receive(id: string, message: ImMessage, isNew: boolean) {
    const open = rooms.get(id)
    open?.room.receive(message)
    if (open && isNew && isSeen(id)) tellSoon(open)
  }

  /** Loads the messages of an open room again. */
  function reload(id: string) {
    const room = rooms.get(id)?.room
    room?.begin()
    void room?.fill()
  }

  /** Removes the older messages of a chat from memory, except unsent ones. Does nothing while the chat is open. */
  function trim(id: string) {
    if (!rooms.has(id)) getPool(id).trim(poolSize)
  }

  /** Called at the end of a session. The rooms stay open, and load their messages again after the next login. */
  function end() {
    for (const open of rooms.values()) {
      clearTimeout(open.telling)
      open.telling = undefined
      open.room.begin()
    }
  }

  return { openRoom, readRoom, closeRoom, isSeen, receive, reload, trim, end }
}

export type Rooms = ReturnType<typeof createRooms>
