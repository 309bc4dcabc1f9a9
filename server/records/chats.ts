import type { SentMessage } from '../../src/api/imMessage.ts'
import type { ImSession } from '../../src/api/session.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { groups } from './groups.ts'
import { kinds, seenIn, untilNow, writtenIn, type Side } from './messages.ts'
import { authorOf } from './users.ts'

/** What one user has decided about a chat. What was written there is counted when somebody asks. */
interface Chat extends Side {
  isTop: '0' | '1'
  isDisturb: '0' | '1'
  remarks: string
  /** Up to these times the user has read the messages, cleared them, or taken the chat off the list. Milliseconds. */
  readTime: number
  clearTime: number
  hideTime: number
  /** When the user came into this group, and left it. */
  joinTime?: number
  leaveTime?: number
}

const idOf = ({ userId, id }: Pick<Side, 'userId' | 'id'>) => `${userId} ${id}`
const chats = table<Chat>('chat', idOf)
const chatsOf = gathered(chats, ({ userId }) => userId)

const untouched = { isTop: '0', isDisturb: '0', remarks: '', readTime: 0, clearTime: 0, hideTime: 0 } as const

/** Changes what is known of a chat, which begins with that if it must. */
export function changeChat(side: Side, fields: Partial<Chat> = {}): void {
  const known = chats.get(idOf(side))
  if (!known || Object.keys(fields).length) chats.put({ ...untouched, ...side, ...known, ...fields })
}

/** By the id of its session, for whom it belongs to. */
export function chatOfSession(sid: string, userId: string): Side | undefined {
  const chat = chats.get(sid)
  return chat?.userId === userId ? chat : undefined
}

export const readChat = (side: Side): void => changeChat(side, { readTime: untilNow() })
export const hideChat = (side: Side): void => changeChat(side, { hideTime: untilNow(), readTime: untilNow(), isTop: '0' })

const inGroup = (userId: string, id: string): Side => ({ userId, id, type: '群' })
export const enterChat = (userId: string, groupId: string): void => changeChat(inGroup(userId, groupId), { joinTime: untilNow(), leaveTime: 0 })
/** When somebody came into a group, in milliseconds; long ago for who was there from the start. */
export const enteredAt = (userId: string, groupId: string): number => chats.get(idOf({ userId, id: groupId }))?.joinTime ?? 0
/** What was written until then stays. */
export const leaveChat = (userId: string, groupId: string): void => changeChat(inGroup(userId, groupId), { leaveTime: untilNow() })

/** Who has left a group reads what came before, and who never was in it nothing. */
function endFor(side: Side): number {
  const isOutside = side.type === '群' && !groups.get(side.id)?.userIds.includes(side.userId)
  return isOutside ? (chats.get(idOf(side))?.leaveTime ?? 0) : Infinity
}

/** Gives the time up to which the messages are gone for this user. */
export function clearChat(side: Side): number {
  const clearTime = untilNow()
  changeChat(side, { clearTime, readTime: clearTime })
  return clearTime
}

/** What a user sees of a chat between two times, the latest first. */
export function historyOf(side: Side, begin = 0, end = Infinity) {
  return seenIn(side, Math.max(begin, (chats.get(idOf(side))?.clearTime ?? 0) + 1), Math.min(end, endFor(side)))
}

/** A user's chats, the latest first. */
export function sessionsOf(userId: string): ImSession[] {
  const sessions = chatsOf(userId).flatMap((chat) => sessionOf(chat) ?? [])
  return sessions.sort((one, other) => (other.lastMsgDate ?? 0) - (one.lastMsgDate ?? 0))
}

/** Nothing for a chat that never began, or is off the list. */
export function sessionOf(side: Side): ImSession | undefined {
  const chat = chats.get(idOf(side))
  const end = endFor(side)
  const latest = writtenIn(side).findLast(({ createTime }) => createTime <= end)
  const began = chat?.joinTime ?? 0
  if (!chat || Math.max(latest?.createTime ?? 0, began) <= chat.hideTime) return
  const [last] = historyOf(chat)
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
    lastMsgContent: last?.content ?? '',
    // A chat whose records were cleared keeps its place.
    lastMsgDate: last?.createTime ?? Math.max(latest?.createTime ?? 0, began),
    atMsgId: mention?.id,
    atMsgAll: String(Boolean(mention && mentionedIn(mention).includes('all'))),
  }
}

/** Extras are passed on as a phone has sent them, so nothing about them is certain. */
function mentionedIn({ msgType, extras }: Readonly<SentMessage>): string[] {
  return msgType === kinds.text && 'at' in extras && typeof extras.at === 'string' ? extras.at.split(',') : []
}
