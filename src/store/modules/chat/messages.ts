import { ConversationType } from '@/api/conversationType'
import type { Dictate, ImMessage, LocalFields, MsgType, ReadReceipt } from '@/api/imMessage'
import { appEvents, type AppEvents } from '@/appEvents'
import IM, { dictateTypes, msgTypes } from '@/IM'
import type { Conversation } from '@/IM/Conversation'
import { groupDB } from '@/IM/dataCenter'
import type { MessageDraft } from '@/socket/commands'
import { useUserStore } from '../user'
import { announce } from './announce'
import type { Calls } from './calls'
import type { Chat, Conversations } from './conversations'
import { Outbox } from './outbox'
import { getPool } from './pools'
import type { Rooms } from './rooms'

/** A message as a page passes it to the store. */
export type NewMessage<Type extends MsgType = MsgType> = Pick<MessageDraft<Type>, 'msgType' | 'content' | 'extras'> & Pick<LocalFields, 'localUrl' | 'localThumb'>

/** Writes and sends the user's messages, and handles all messages and signals that the server sends. */
export function createMessages(list: Conversations, rooms: Rooms, calls: Calls) {
  const { owner, conversationMap, hold, noteMessage, uncount, showLast, save, setConversation, fetchConversation } = list
  const user = useUserStore()
  let outbox: Outbox | undefined

  IM.events.on('message', receiveMessage)
  IM.events.on('penetrate', receivePenetrate)
  IM.events.on('read', receiveRead)
  appEvents.on('clear_chat_history', clearPool)

  /** Called at the start of a session. Sends the messages that an earlier session has left unsent, except for failed messages. */
  function begin(userId: string) {
    outbox = new Outbox(userId, (id, message) => {
      const conversation = conversationMap.get(id)
      if (conversation) showLast(conversation, message)
      save()
    })
    outbox.resume()
  }

  function end() {
    outbox?.end()
    outbox = undefined
  }

  const saveDue = () => outbox?.saveDue()

  function chatOf({ chatType, groupId, from, to }: ImMessage | Dictate): string {
    if (chatType === ConversationType.Group) return groupId ?? ''
    return (from === owner() ? to : from) ?? ''
  }

  // ——— Sending ———

  /** Adds a message to a chat, where it is shown at once. To send the message, call `deliver`. */
  function writeMessage<Type extends MsgType>({ id, type }: Chat, { localUrl, localThumb, ...draft }: NewMessage<Type>) {
    const isGroup = type === ConversationType.Group
    const message = IM.createMessage({ ...draft, chatType: type, [isGroup ? 'groupId' : 'to']: id }) as ImMessage
    const { avatarUrl: avatar, userName: nick } = user.userInfo
    Object.assign(message, { avatar, nick, status: 'success', errMsg: '', localUrl, localThumb })
    if (draft.msgType !== msgTypes.INFORM) message.readBody = { readCount: 0, unreadCount: isGroup ? Math.max(groupDB.get(id).userCount - 1, 0) : 1 }
    getPool(id).write(message)
    rooms.trim(id)
    showLast(hold(id, type), message)
    save()
    return message as ImMessage<Type>
  }

  /** Sends a message. Does nothing if the author has logged out meanwhile. */
  function deliver(message: ImMessage) {
    if (message.from === owner()) outbox?.deliver(chatOf(message), message)
  }

  /** Stores a message before `deliver` is called. If the app is closed meanwhile, the message is sent after the next start. */
  function prepare(message: ImMessage) {
    if (message.from === owner()) outbox?.prepare(chatOf(message), message)
  }

  /** Marks a written message as failed instead of sending it. */
  function giveUp(message: ImMessage, reason: string) {
    outbox?.giveUp(chatOf(message), message, reason)
  }

  /** Removes a message that has failed. */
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

  /** Writes a message and sends it as soon as there is a network. The `status` of the message shows whether it is sent. */
  function sendMessage<Type extends MsgType>(chat: Chat, draft: NewMessage<Type>) {
    const message = writeMessage(chat, draft)
    deliver(message as ImMessage)
    appEvents.emit('message_sent')
    return message
  }

  /**
   * Removes the messages of a chat from this phone, in all windows of this browser. Messages that still wait to be sent stay. Messages up to
   * `clearTime` aren't loaded from the server again.
   */
  function removeHistory({ id, type }: Chat, clearTime: number) {
    appEvents.emit('clear_chat_history', { id, type, time: clearTime })
  }

  function clearPool({ id, type, time: clearTime }: AppEvents['clear_chat_history']) {
    getPool(id).clear()
    outbox?.clear(id)
    setConversation({ id, type, clearTime, lastMessage: '', unread: 0, mention: '', mentionAll: false })
    rooms.reload(id)
  }

  // ——— Receiving ———

  function receiveMessage(pushed: ImMessage) {
    const id = chatOf(pushed)
    if (!owner() || !id) return
    const pool = getPool(id)
    const isNew = !pool.get(pushed.id)
    const conversation = hold(id, pushed.chatType)
    if (isNew && pushed.msgType === msgTypes.RECALL) uncount(conversation, pushed.extras.recallId)
    const message = pool.take(pushed)
    rooms.receive(id, message, isNew)
    if (isNew) {
      noteMessage(conversation, message)
      rooms.trim(id)
      save()
      void tell(conversation, message)
    } else {
      // The server sends the user's own messages back. After the first message of a chat, the server also has a record of the chat, which is
      // loaded here.
      showLast(conversation, message)
      if (!conversation.sid) fetchConversation(conversation).catch(() => {})
    }
  }

  /** Announces a message. The server's record contains the chat's name and the mute setting, so a missing record is loaded first. */
  async function tell(conversation: Conversation, message: ImMessage) {
    if (!conversation.sid) await fetchConversation(conversation).catch(() => {})
    if (conversationMap.get(conversation.id) === conversation) announce(conversation, message, message.from === owner())
  }

  function receiveRead({ toObjType, toObjId, userId, msgId }: ReadReceipt) {
    const message = getPool(toObjType === ConversationType.Group ? toObjId : userId).get(msgId)
    if (!message?.readBody) return
    const { readCount, unreadCount } = message.readBody
    message.readBody = { readCount: readCount + 1, unreadCount: Math.max(unreadCount - 1, 0) }
  }

  function receivePenetrate(dictate: Dictate) {
    if (!owner()) return
    const { from } = dictate
    if (dictate.msgType === dictateTypes.readConv) {
      const conversation = from === owner() && conversationMap.get(dictate.extras.id)
      if (conversation) setConversation({ id: conversation.id, unread: 0 })
    } else if (dictate.msgType === dictateTypes.delMsg) {
      const pool = getPool(chatOf(dictate))
      // Ignores the signal if it doesn't come from the author of the message.
      if (pool.get(dictate.extras.msgId)?.from === from) pool.drop(dictate.extras.msgId)
      save()
    } else if (dictate.msgType === dictateTypes.upMsgCount) user.fetchUnread().catch(() => {})
    else if (dictate.to === owner()) calls.receive(dictate)
  }

  return {
    sendMessage, writeMessage, prepare, deliver, giveUp, forget, removeHistory,
    receiveMessage, receiveRead, receivePenetrate, saveDue, begin, end,
  }
}
