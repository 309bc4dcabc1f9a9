import { computed, shallowReactive, watch } from 'vue'
import { biz2Type, ConversationType } from '@/api/conversationType'
import { msgTypes, type ImMessage } from '@/api/imMessage'
import type { Mention } from '@/api/records'
import { activeByTo, chatSwitches, fetchMyList, fetchOneByGroup, fetchOneByUser, type ImSession } from '@/api/session'
import { appEvents } from '@/appEvents'
import { convertFromAPI, createNullConversation, getSaveInfo, type ChatDraft, type Conversation } from '@/IM/Conversation'
import { unreadMessages } from '@/store'
import { keep, readKept } from './kept'
import { getPool, resetPools, savedPool } from './pools'

/** How many chats are loaded at once. The phone stores the first chats of the list up to this number, and all chats with a draft. */
const pageSize = 20
/** The delay before changed chats are written to the phone's storage, in milliseconds. */
const pause = 1000

/** The fields that identify a chat. */
export type Chat = Pick<Conversation, 'id' | 'type'>

interface Surroundings {
  isSeen: (id: string) => boolean
  onSave: () => void
}

/** The list of the user's chats. It combines the server's records, the data stored on the phone and new messages. */
export function createConversations({ isSeen, onSave }: Surroundings) {
  /** The id of the user whose chats these are, empty if nobody is logged in. */
  let owner = ''
  const conversationMap = shallowReactive(new Map<string, Conversation>())
  let drafts: Record<string, ChatDraft | undefined> = {}
  /** Maps the ids of removed chats to the time of their removal. A response to an earlier request must not add such a chat again. */
  const removals = new Map<string, number>()

  /** The chats to show in the list, with pinned chats first. Empty chats that the server doesn't know are left out. */
  const conversations = computed(() => {
    const begun = [...conversationMap.values()].filter(({ sid, lastTime, _draft }) => sid || lastTime || _draft)
    const sorted = begun.map((conversation) => ({ conversation, isTop: Number(conversation.isTop), time: timeOf(conversation) }))
    return sorted.sort((one, other) => other.isTop - one.isTop || other.time - one.time).map(({ conversation }) => conversation)
  })
  /** The number of unread messages. Muted chats aren't counted. */
  const unread = computed(() => conversations.value.reduce((sum, { isMute, unread: count }) => sum + (isMute ? 0 : count), 0))

  watch(
    () => conversations.value.reduce((sum, { unread: count }) => sum + count, 0),
    (sum) => (unreadMessages.value = sum),
  )
  appEvents.on('chat_removed', remove)
  appEvents.on('appHide', saveNow)

  /** Restores the chats that are stored on the phone. */
  function begin(userId: string) {
    owner = userId
    drafts = readKept('chat_draft', owner) ?? {}
    for (const saved of Object.values(readKept('conversations', owner) ?? {})) Object.assign(hold(saved.id, saved.type), saved)
    for (const [id, messages] of Object.entries(readKept('message_pools', owner) ?? {})) getPool(id).takeAll(messages.reverse())
  }

  function end() {
    saveNow()
    owner = ''
    drafts = {}
    loads.clear()
    removals.clear()
    conversationMap.clear()
    resetPools()
  }

  let saving: ReturnType<typeof setTimeout> | undefined

  /** Saves the chats after a short delay, so that several changes are written together. */
  function save() {
    saving ??= setTimeout(saveNow, pause)
  }

  function saveNow() {
    if (!saving) return
    clearTimeout(saving)
    saving = undefined
    const latest = conversations.value.filter(({ _draft }, place) => place < pageSize || _draft)
    keep('conversations', owner, Object.fromEntries(latest.map((each) => [each.id, getSaveInfo(each)])))
    keep('message_pools', owner, Object.fromEntries(latest.map(({ id }) => [id, savedPool(id)])))
    onSave()
  }

  /** Returns a conversation, and creates it if necessary. */
  function hold(id: string, type: ConversationType): Conversation {
    const known = conversationMap.get(id)
    if (known) return known
    const conversation = Object.assign(createNullConversation(id, type), { _draft: drafts[id] })
    conversationMap.set(id, conversation)
    return conversation
  }

  /** Changes a conversation, or creates a new one. A new conversation needs a `type`. */
  function setConversation({ id, type, ...fields }: Partial<Conversation> & Pick<Conversation, 'id'>): Conversation {
    if (!id) throw new Error('请提供会话id')
    const conversation = conversationMap.get(id) ?? (type && hold(id, type))
    if (!conversation) throw new Error('新建会话需要提供必要属性,会话类型,会话名')
    save()
    return Object.assign(conversation, fields)
  }

  /** Removes a chat from the list, in all windows of this browser. */
  function removeConversation(id: string) {
    appEvents.emit('chat_removed', id)
  }

  function remove(id: string) {
    conversationMap.delete(id)
    removals.set(id, performance.now())
    loads.delete(id)
    keepDraft(id)
    save()
  }

  /**
   * Stores an unsent text and adds the chat to the list. If `txt` is empty, deletes the stored text. If the `writer` has logged out
   * meanwhile, the text is stored for the writer's next session.
   */
  function setDraft({ id, type, name = '', writer = owner }: Chat & { name?: string; writer?: string }, { txt, at }: { txt: string; at?: Mention[] }) {
    const draft = txt ? { txt, at, tiem: Date.now() } : undefined
    if (writer !== owner) return keep('chat_draft', writer, { ...readKept('chat_draft', writer), [id]: draft })
    const conversation = conversationMap.get(id) ?? (txt ? setConversation({ id, type, name }) : undefined)
    if (!conversation || (conversation._draft?.txt ?? '') === txt) return
    conversation._draft = draft
    keepDraft(id, draft)
  }

  const draftOf = (id: string) => drafts[id]

  /** Stores or deletes the draft of a chat. Another window may have changed the stored drafts, so this function reads the drafts first. */
  function keepDraft(id: string, draft?: ChatDraft) {
    drafts = { ...readKept('chat_draft', owner), [id]: draft }
    keep('chat_draft', owner, drafts)
  }

  /** Loads a part of the server's list of chats, newest first. With a `startTime`, loads only chats whose last message is older. */
  async function fetchConversationList({ startTime, pageSize: count = pageSize }: { startTime?: number; pageSize?: number } = {}) {
    const askedAt = performance.now()
    const sessions = await fetchMyList({ startTime, pageSize: count })
    const page = sessions.filter(({ toBizId }) => toBizId).map((session) => take(session, askedAt))
    save()
    return page
  }

  const loads = new Map<string, Promise<Conversation | undefined>>()

  /** Loads the server's record of a chat. Parallel calls share one request. Without a record, no conversation is created. */
  function fetchConversation({ id, type }: Chat) {
    const load = loads.get(id) ?? loadConversation(id, type).finally(() => loads.delete(id))
    loads.set(id, load)
    return load
  }

  async function loadConversation(id: string, type: ConversationType) {
    const askedAt = performance.now()
    const session = await (type === ConversationType.Group ? fetchOneByGroup(id) : fetchOneByUser(id))
    if (!session) return conversationMap.get(id)
    const conversation = take(session, askedAt)
    save()
    return conversation
  }

  /** Updates the list with the server's record of a chat, unless the user has removed this chat since the request. Returns the chat. */
  function take(session: ImSession, askedAt: number): Conversation {
    const [id, type] = [session.toBizId, biz2Type(session.toBizType)]
    const isOutdated = (removals.get(id) ?? 0) > askedAt
    return isOutdated ? convertFromAPI(createNullConversation(id, type), session) : fill(hold(id, type), session)
  }

  /** Updates a chat with the server's record, then with the messages that are newer than the record. */
  function fill(conversation: Conversation, session: ImSession): Conversation {
    const former = { ...conversation }
    convertFromAPI(conversation, session)
    if (!former.sid) settleLate(conversation, former)
    // The server may not know yet that the user has read the messages on this phone.
    const isRead = isSeen(conversation.id) || conversation.readTime >= (session.lastMsgDate || Infinity)
    if (isRead) Object.assign(conversation, { unread: 0, mention: '', mentionAll: false })
    const pool = getPool(conversation.id)
    // The user has cleared the history on another phone.
    if (conversation.clearTime > former.clearTime) pool.clearUntil(conversation.clearTime)
    const { rows, newest } = pool
    if (!session.lastMsgDate && newest) showLast(conversation, newest)
    // Updates the preview and the unread count with the messages that the server's record doesn't contain yet: newer messages, and messages
    // that are still being sent. A record without a time counts as up to date.
    const known = Math.max(session.lastMsgDate || newest?.createTime || 0, conversation.clearTime)
    for (const message of rows.value) if (!message.isPlaced || message.createTime > known) noteMessage(conversation, message)
    if (session.unreadCount && !conversation.unread) activeByTo(conversation.id, session.toBizType).catch(() => {})
    return conversation
  }

  /** If the user has muted or pinned the chat before the server had a record, repeats these settings on the server. */
  function settleLate(conversation: Conversation, former: Conversation) {
    for (const field of ['isMute', 'isTop'] as const) {
      if (!former[field] || conversation[field]) continue
      conversation[field] = true
      chatSwitches[field]({ id: conversation.sid, status: true }).catch(() => {})
    }
  }

  /** Updates the preview, the unread count and the mention of a chat after a new message. */
  function noteMessage(conversation: Conversation, message: ImMessage) {
    showLast(conversation, message)
    const isRecalled = message.msgType === msgTypes.RECALL && message.extras.recallId === conversation.mention
    if (isRecalled) Object.assign(conversation, { mention: '', mentionAll: false })
    if (message.from === owner || isSeen(conversation.id) || message.createTime <= conversation.readTime) return
    conversation.unread++
    if (!conversation.mention) Object.assign(conversation, mentionIn(message, owner))
  }

  /** Called before a message is recalled. If it is unread, doesn't count it any more, because the notice about the recall counts instead. */
  function uncount(conversation: Conversation, messageId: string) {
    const { id, unread: count } = conversation
    const pool = getPool(id)
    const received = pool.rows.value.filter(({ from }) => from !== owner)
    const recalled = pool.get(messageId)
    // Only the latest messages of a closed chat are loaded. If all of them are unread, earlier messages count as unread, too.
    const isUnread = recalled ? received.slice(-count).includes(recalled) : received.length < count
    if (count && isUnread) conversation.unread--
  }

  /** Shows a message as the preview of its chat, unless a later message exists. */
  function showLast(conversation: Conversation, message: ImMessage) {
    if (getPool(conversation.id).rows.value.at(-1) !== message) return
    conversation.lastMessage = message.content
    conversation.lastTime = message.createTime
  }

  return {
    owner: () => owner, begin, end, save, hold, noteMessage, uncount, showLast, conversationMap, conversations, unread,
    setConversation, removeConversation, setDraft, draftOf, fetchConversationList, fetchConversation,
  }
}

export type Conversations = ReturnType<typeof createConversations>

/** Returns the `mention` fields for a conversation if another user's message mentions this user or everybody, else undefined. */
export function mentionIn({ id, from, msgType, extras }: ImMessage, userId: string): Pick<Conversation, 'mention' | 'mentionAll'> | undefined {
  const at = msgType === msgTypes.TEXT && extras.at
  const mentioned = typeof at === 'string' ? at.split(',') : []
  const mentionAll = mentioned.includes('all')
  if (from !== userId && (mentionAll || mentioned.includes(userId))) return { mention: id, mentionAll }
}

function timeOf({ lastTime = 0, _draft }: Conversation): number {
  return lastTime && Math.max(lastTime, _draft?.tiem ?? 0)
}
