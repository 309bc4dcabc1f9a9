import type { ReadReceipt, SentMessage } from '../../src/api/imMessage.ts'
import type { ImSession } from '../../src/api/session.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { groups, isOpenToAll } from './groups.ts'
import { kinds, messageOf, reads, receiversOf, seenIn, untilNow, writtenIn, type Side } from './messages.ts'
import { authorOf } from './users.ts'

/** A user's settings for a chat, and the times at which the user has read, cleared, removed, joined or left it. */
interface Chat extends Side {
  isTop: '0' | '1'
  isDisturb: '0' | '1'
  remarks: string
  /** Messages up to this time count as read. All times in this record are in milliseconds. */
  readTime: number
  /** The user has cleared all messages up to this time. */
  clearTime: number
  /** The time when the user removed the chat from the list, or 0. */
  hideTime: number
  /** The time when the user last joined the group. */
  joinTime?: number
  /** The time when the user last left the group. */
  leaveTime?: number
  /** The periods in which the user wasn't in the group. Missing in the records of earlier versions. */
  absences?: readonly Absence[]
}

interface Absence {
  from: number
  until: number
  /**
   * True if not everybody could join the group when the user joined. The user can then read the messages from this period only while the group
   * is open.
   */
  isHidden: boolean
}

const idOf = ({ userId, id }: Pick<Side, 'userId' | 'id'>) => `${userId} ${id}`
const chats = table<Chat>('chat', idOf)
const chatsOf = gathered(chats, ({ userId }) => userId)

const untouched = { isTop: '0', isDisturb: '0', remarks: '', readTime: 0, clearTime: 0, hideTime: 0 } as const

/** Changes a user's record of a chat. If there is no record yet, creates it. */
export function changeChat(side: Side, fields: Partial<Chat> = {}): void {
  const known = chats.get(idOf(side))
  if (!known || Object.keys(fields).length) chats.put({ ...untouched, ...side, ...known, ...fields })
}

/** Returns the chat with this session id if it belongs to the user. */
export function chatOfSession(sid: string, userId: string): Side | undefined {
  const chat = chats.get(sid)
  return chat?.userId === userId ? chat : undefined
}

export const readChat = (side: Side): void => changeChat(side, { readTime: untilNow() })
export const hideChat = (side: Side): void => changeChat(side, { hideTime: untilNow(), readTime: untilNow(), isTop: '0' })

const inGroup = (userId: string, id: string): Side => ({ userId, id, type: '群' })
/**
 * Stores the time when a user joins a group. Unless everybody can join the group, hides the messages that were written while the user wasn't a
 * member.
 */
export function enterChat(userId: string, groupId: string): void {
  const [side, time] = [inGroup(userId, groupId), untilNow()]
  const absence = { from: chats.get(idOf(side))?.leaveTime ?? 0, until: time, isHidden: !isOpenToAll(groupId) }
  changeChat(side, { joinTime: time, readTime: time, absences: [...absencesOf(side), absence] })
}

/** Returns the periods in which a user wasn't in a group. Records of earlier versions only contain the last times of joining and leaving. */
function absencesOf(side: Pick<Side, 'userId' | 'id'>): readonly Absence[] {
  const { joinTime = 0, leaveTime = 0, absences } = chats.get(idOf(side)) ?? {}
  return absences ?? [{ from: leaveTime, until: joinTime, isHidden: false }]
}
const isWithin = ({ createTime }: Readonly<SentMessage>, { from, until }: Absence): boolean => from < createTime && createTime <= until

/** Returns the time when a user joined a group, in milliseconds. Returns 0 if it isn't known, as for the members in the demo data. */
export const enteredAt = (userId: string, groupId: string): number => chats.get(idOf({ userId, id: groupId }))?.joinTime ?? 0
/** Stores the time when a user leaves a group. The user can still read the earlier messages. */
export const leaveChat = (userId: string, groupId: string): void => changeChat(inGroup(userId, groupId), { leaveTime: untilNow() })

/**
 * Returns whether a user was already in the chat of a message when it was sent. Only these users count as its readers, because the number of
 * people who should read a message is set when it is sent.
 */
function hasReceived(userId: string, message: Readonly<SentMessage>): boolean {
  const absences = absencesOf({ userId, id: message.groupId ?? '' })
  return receiversOf(message).includes(userId) && !absences.some((absence) => isWithin(message, absence))
}

/** If the author of a message needs a read receipt from this user, notes that the user has read the message and returns the receipt. */
export function markRead(userId: string, messageId: string): { to: string; receipt: ReadReceipt } | undefined {
  const message = messageOf(messageId)
  const id = `${messageId} ${userId}`
  if (!message?.readBody || message.from === userId || reads.get(id) || !hasReceived(userId, message)) return
  reads.put({ id, messageId })
  return { to: message.from, receipt: { toObjType: message.chatType, toObjId: message.groupId ?? message.from, userId, msgId: messageId } }
}

/** Returns the name of a chat as the user sees it. */
export const nameOf = (side: Side): string => chats.get(idOf(side))?.remarks || groups.get(side.id)?.name || authorOf(side.id).userName

/** Returns the time up to which the user may read a chat. Former members of a group can only read the messages from before they left. */
function endFor(side: Side): number {
  const isOutside = side.type === '群' && !groups.get(side.id)?.userIds.includes(side.userId)
  return isOutside ? (chats.get(idOf(side))?.leaveTime ?? 0) : Infinity
}

/** Clears a chat for one user. Returns the time up to which the messages are cleared, in milliseconds. */
export function clearChat(side: Side): number {
  const clearTime = untilNow()
  changeChat(side, { clearTime, readTime: clearTime })
  return clearTime
}

/** Returns the messages of a chat that the user may see, the latest first. `begin` and `end` limit the time of the messages. */
export function* historyOf(side: Side, begin = 0, end = Infinity): Generator<Readonly<SentMessage>> {
  const clearTime = chats.get(idOf(side))?.clearTime ?? 0
  // The members of an open group can read everything, as new members can.
  const hidden = isOpenToAll(side.id) ? [] : absencesOf(side).filter(({ isHidden }) => isHidden)
  for (const message of seenIn(side, Math.max(begin, clearTime + 1), Math.min(end, endFor(side)))) {
    if (!hidden.some((absence) => isWithin(message, absence))) yield message
  }
}

/** Returns a user's chat list, the latest chat first. */
export function sessionsOf(userId: string): ImSession[] {
  const sessions = chatsOf(userId).flatMap((chat) => sessionOf(chat) ?? [])
  return sessions.sort((one, other) => (other.lastMsgDate ?? 0) - (one.lastMsgDate ?? 0))
}

/** Returns a row of the user's chat list, or undefined if the chat isn't in the list. */
export function sessionOf(side: Side): ImSession | undefined {
  const chat = chats.get(idOf(side))
  const end = endFor(side)
  const latestWritten = writtenIn(side).findLast(({ createTime }) => createTime <= end)
  const began = chat?.joinTime ?? 0
  // A removed chat comes back into the list with the next message, or when the user joins the group again.
  if (!chat || Math.max(latestWritten?.createTime ?? 0, began) <= chat.hideTime) return
  const [latestReadable] = historyOf(chat)
  const unread = [...historyOf(chat, chat.readTime + 1)].filter(({ from }) => from !== chat.userId)
  const mention = unread.findLast((message) => mentionedIn(message).some((id) => id === 'all' || id === chat.userId))
  const group = groups.get(chat.id)
  const { userName, avatarUrl } = group ? { userName: group.name, avatarUrl: group.avatar } : authorOf(chat.id)
  return {
    id: idOf(chat),
    toBizId: chat.id,
    toBizType: chat.type,
    userName, avatarUrl, isTop: chat.isTop, isDisturb: chat.isDisturb, remarks: chat.remarks, delMsgTime: chat.clearTime,
    unreadCount: unread.length,
    lastMsgContent: latestReadable?.content ?? '',
    // If the user can read no message, the chat still needs a time. Otherwise, it would move to the end of the list.
    lastMsgDate: Math.max((latestReadable ?? latestWritten)?.createTime ?? 0, began),
    atMsgId: mention?.id,
    atMsgAll: String(Boolean(mention && mentionedIn(mention).includes('all'))),
  }
}

/** Returns the ids of the mentioned users, or "all" for everybody. `extras` can contain anything that a phone has sent, so it is checked. */
function mentionedIn({ msgType, extras }: Readonly<SentMessage>): string[] {
  return msgType === kinds.text && 'at' in extras && typeof extras.at === 'string' ? extras.at.split(',') : []
}
