import type { BizType } from '../../src/api/conversationType.ts'
import type { msgTypes, ReadReceipt, SentMessage } from '../../src/api/imMessage.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { groups } from './groups.ts'

/** In the order of their times. Who has read one, and which ones are gone, stands in rows of its own: a message never changes. */
export const messages = table<SentMessage>('message', (message) => message.id)
export const reads = table<{ id: string; messageId: string }>('messageRead', ({ id }) => id)
/** A message's id for one that nobody sees any more, "message user" for one that this user doesn't. */
const removals = table<{ id: string }>('messageRemoval', ({ id }) => id)

const chatOf = ({ groupId, from, to }: Pick<SentMessage, 'groupId' | 'from' | 'to'>) => groupId ?? [from, to].sort().join(' ')
const byChat = gathered(messages, chatOf)
const readsOf = gathered(reads, ({ messageId }) => messageId)

/** A chat as somebody names it: by the other user's id, or the group's. */
export interface Side {
  userId: string
  id: string
  type: BizType
}

/**
 * Keeps a message once, however often a phone sends it, and gives nothing when it was there already. Its time is later than
 * that of every message before it, whatever the machine's clock does: histories are cut by it.
 */
export function keepMessage(message: Omit<SentMessage, 'createTime'>): Readonly<SentMessage> | undefined {
  if (!messages.get(message.id)) return messages.put({ ...message, createTime: nextTime() })
}

export const messageOf = (id: string): Readonly<SentMessage> | undefined => messages.get(id)

/** Later than all that is there. */
function nextTime(): number {
  return Math.max(Date.now(), (messages.all().at(-1)?.createTime ?? 0) + 1)
}

/** Between what is there and what comes next. */
export const untilNow = (): number => nextTime() - 1

/** Everything ever written in a chat, the oldest first. */
export function writtenIn({ userId, id, type }: Side): readonly Readonly<SentMessage>[] {
  return byChat(chatOf(type === '群' ? { from: userId, groupId: id } : { from: userId, to: id }))
}

/** What a user sees of a chat between two times, the latest first. */
export function* seenIn(side: Side, begin = 0, end = Infinity): Generator<Readonly<SentMessage>> {
  const rows = writtenIn(side)
  for (let place = rows.length - 1; place >= 0; place--) {
    const message = rows[place]
    if (!message || message.createTime < begin) return
    if (message.createTime <= end && !isRemoved(message.id) && !removals.get(`${message.id} ${side.userId}`)) yield message
  }
}

/** The chat of a message, as one of its people names it. */
export function sideOf({ groupId, from, to = '' }: Pick<SentMessage, 'groupId' | 'from' | 'to'>, userId: string): Side {
  return groupId ? { userId, id: groupId, type: '群' } : { userId, id: userId === from ? to : from, type: '用户' }
}

export const isRemoved = (id: string): boolean => Boolean(removals.get(id))

/** Takes a message away: from everybody, or from one user. */
export function removeMessage(id: string, userId?: string): void {
  removals.put({ id: userId ? `${id} ${userId}` : id })
}

/** A message as it is sent, with how many have read it by now. */
export function sentOf(message: Readonly<SentMessage>): SentMessage {
  const { readBody, id } = message
  if (!readBody) return message
  const readCount = readsOf(id).length
  return { ...message, readBody: { readCount, unreadCount: Math.max(readBody.unreadCount - readCount, 0) } }
}

/** Notes that somebody has read a message. Gives what its writer is told, the first time. */
export function markRead(userId: string, messageId: string): { to: string; receipt: ReadReceipt } | undefined {
  const message = messages.get(messageId)
  const id = `${messageId} ${userId}`
  if (!message?.readBody || message.from === userId || reads.get(id) || !receiversOf(message).includes(userId)) return
  reads.put({ id, messageId })
  return { to: message.from, receipt: { toObjType: message.chatType, toObjId: message.groupId ?? message.from, userId, msgId: messageId } }
}

/** Everybody in the chat, its writer too. */
export function receiversOf({ groupId, from, to }: Pick<SentMessage, 'groupId' | 'from' | 'to'>): string[] {
  return groupId ? (groups.get(groupId)?.userIds ?? []) : [...new Set([from, to ?? from])]
}

/** The kinds that the server itself writes or looks at. */
export const kinds = { text: 0, call: 5, recall: 9, notice: 10, inform: 13 } satisfies Record<string, (typeof msgTypes)[keyof typeof msgTypes]>
