import type { SentMessage } from '../src/api/imMessage.ts'
import { changeChat } from './records/chats.ts'
import { keepMessage, receiversOf, sentOf, sideOf } from './records/messages.ts'
import { commands, push } from './socket.ts'

export type NewMessage = Omit<SentMessage, 'createTime'>

/** Stores a message and sends it to everybody in the chat, including the author, who may have several phones. */
export function deliver(message: NewMessage): void {
  const receivers = receiversOf(message)
  const kept = keepMessage({ ...message, readBody: message.readBody && { readCount: 0, unreadCount: receivers.length - 1 } })
  if (!kept) return
  for (const userId of receivers) changeChat(sideOf(message, userId))
  tellEverybody(message, commands.message, sentOf(kept))
}

export function tellEverybody(chat: Pick<NewMessage, 'from' | 'to' | 'groupId'>, command: number, data: object): void {
  for (const userId of receiversOf(chat)) push(userId, command, data)
}
