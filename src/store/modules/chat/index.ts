import { defineStore } from 'pinia'
import { createCalls } from './calls'
import { createConversations } from './conversations'
import { createFaces } from './faces'
import { createMessages } from './messages'
import { createRooms } from './rooms'
import { createSession } from './session'

export type { NewMessage } from './messages'

/**
 * The chats of the logged-in user. While a user is logged in, this store keeps the app connected to the chat server. Conversations and
 * messages are shared objects, which the store updates in place.
 *
 * A page with a list of chats shows `conversations` and loads more with `fetchConversationList`. A page with one chat calls `openRoom`,
 * shows the messages of the returned room, and sends messages with `sendMessage`.
 *
 * The main parts of the store:
 * - `conversations.ts`: the list of chats
 * - `pools.ts`: the messages of each chat
 * - `room.ts`: loads the messages of a chat
 * - `messages.ts`: writes and receives messages
 * - `outbox.ts`: sends messages, and repeats failed attempts
 * - `kept.ts`: stores the chats on the phone
 */
export const useChatStore = defineStore('chat', () => {
  const list = createConversations({ isSeen: (id): boolean => rooms.isSeen(id), onSave: (): void => messages.saveDue() })
  const rooms = createRooms(list)
  const calls = createCalls(list.owner)
  const messages = createMessages(list, rooms, calls)
  const faces = createFaces()
  const session = createSession([list, messages, rooms, faces, calls])

  const { conversationMap, conversations, unread, setConversation, removeConversation, setDraft, draftOf, fetchConversationList, fetchConversation } = list
  const { openRoom, readRoom, closeRoom } = rooms
  const { sendMessage, writeMessage, prepare, deliver, giveUp, forget, removeHistory, receiveMessage, receiveRead, receivePenetrate } = messages

  return {
    ...session,
    conversationMap, conversations, unread, setConversation, removeConversation, setDraft, draftOf, fetchConversationList, fetchConversation,
    openRoom, readRoom, closeRoom,
    sendMessage, writeMessage, prepare, deliver, giveUp, forget, removeHistory, receiveMessage, receiveRead, receivePenetrate,
    channel: calls.channel, setChannel: calls.setChannel, closeChannel: calls.closeChannel, decideOnCall: calls.decide,
    faces: faces.faces, setFaces: faces.setFaces, moreFaces: faces.moreFaces,
  }
})
