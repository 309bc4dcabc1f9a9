import type { BizType } from '../../src/api/conversationType.ts'
import type { msgTypes, SentMessage } from '../../src/api/imMessage.ts'
import { isTooDeep } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { groups } from './groups.ts'

/** Ordered by time, the oldest first. A message never changes: read receipts and removals are stored in separate tables. */
export const messages = table<SentMessage>('message', (message) => message.id)
export const reads = table<{ id: string; messageId: string }>('messageRead', ({ id }) => id)
/**
 * The removed messages. `id` is "messageId" for a message that is removed for everybody, and "messageId userId" if it is removed for one
 * user.
 */
const removals = table<{ id: string }>('messageRemoval', ({ id }) => id)

const chatOf = ({ groupId, from, to }: Pick<SentMessage, 'groupId' | 'from' | 'to'>) => groupId ?? [from, to].sort().join(' ')
const byChat = gathered(messages, chatOf)
const readsOf = gathered(reads, ({ messageId }) => messageId)

/** A chat as one user sees it. `id` is the id of the other user or of the group. */
export interface Side {
  userId: string
  id: string
  type: BizType
}

/**
 * Stores a message and returns it. Returns undefined if the message is already stored. No two messages have the same time, because phones
 * load old messages by time.
 */
export function keepMessage(message: Omit<SentMessage, 'createTime'>): Readonly<SentMessage> | undefined {
  if (!messages.get(message.id)) return messages.put({ ...message, createTime: nextTime() })
}

export const messageOf = (id: string): Readonly<SentMessage> | undefined => messages.get(id)

/** Returns a time in milliseconds that is later than that of every stored message. */
function nextTime(): number {
  return Math.max(Date.now(), (messages.all().at(-1)?.createTime ?? 0) + 1)
}

/** Returns a time in milliseconds that separates the stored messages from new ones: only new messages are later. */
export const untilNow = (): number => nextTime() - 1

/** Returns all messages of a chat, the oldest first. This includes removed messages. */
export function writtenIn({ userId, id, type }: Side): readonly Readonly<SentMessage>[] {
  return byChat(chatOf(type === '群' ? { from: userId, groupId: id } : { from: userId, to: id }))
}

/** Yields the messages that aren't removed for the user, the latest first. `begin` and `end` limit the time of the messages. */
export function* seenIn(side: Side, begin = 0, end = Infinity): Generator<Readonly<SentMessage>> {
  const rows = writtenIn(side)
  for (let place = rows.length - 1; place >= 0; place--) {
    const message = rows[place]
    if (!message || message.createTime < begin) return
    if (message.createTime <= end && !isRemoved(message.id) && !removals.get(`${message.id} ${side.userId}`)) yield message
  }
}

/** Returns the chat that a message belongs to, as this user sees the chat. */
export function sideOf({ groupId, from, to = '' }: Pick<SentMessage, 'groupId' | 'from' | 'to'>, userId: string): Side {
  return groupId ? { userId, id: groupId, type: '群' } : { userId, id: userId === from ? to : from, type: '用户' }
}

export const isRemoved = (id: string): boolean => Boolean(removals.get(id))

/** Removes a message for everybody, or only for one user. */
export function removeMessage(id: string, userId?: string): void {
  removals.put({ id: userId ? `${id} ${userId}` : id })
}

/** Returns a message in the form that phones get. If it has a `readBody`, updates the number of readers there. */
export function sentOf(message: Readonly<SentMessage>): SentMessage {
  const { readBody, id } = message
  // Stored messages can be nested too deeply, because earlier versions accepted them. Sending one would fail, and with it the whole history.
  const extras = isTooDeep(message.extras) ? {} : message.extras
  if (!readBody) return { ...message, extras }
  const readCount = readsOf(id).length
  return { ...message, extras, readBody: { readCount, unreadCount: Math.max(readBody.unreadCount - readCount, 0) } }
}

/** Returns the ids of all users in the chat of a message. This includes the author, unless they have left the group. */
export function receiversOf({ groupId, from, to }: Pick<SentMessage, 'groupId' | 'from' | 'to'>): string[] {
  return groupId ? (groups.get(groupId)?.userIds ?? []) : [...new Set([from, to ?? from])]
}

/**
 * The types of messages that the server writes or treats in a special way. `notice` is an announcement to a group, `inform` a line such as
 * "somebody has joined".
 */
export const kinds = { text: 0, call: 5, recall: 9, notice: 10, inform: 13 } satisfies Record<string, (typeof msgTypes)[keyof typeof msgTypes]>
