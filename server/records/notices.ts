import type { dictateTypes } from '../../src/api/imMessage.ts'
import type { NoticeItem, SentMessage } from '../../src/api/notice.ts'
import { gathered } from '../gathered.ts'
import { commands, push } from '../socket.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'
import { blockOf } from './blocks.ts'

/**
 * A notice for `toUserId` about an action of `userId`. `type` is 2 for a like or a collected item, 3 for a comment, 4 for a mention, 8 for
 * a new follower and "回答" for an answer.
 */
export interface Notice extends Pick<SentMessage, 'id' | 'userId' | 'type' | 'businessType' | 'businessId' | 'content' | 'coverText' | 'coverImage' | 'createDate' | 'isRead'> {
  toUserId: string
  ext: NoticeItem
}

export const notices = table<Notice>('notice', (notice) => notice.id)

export const noticesFor = gathered(notices, (notice) => notice.toUserId)

/** Adds a notice for `toUserId` about an action of `userId`. Does nothing if both are the same user or `toUserId` has blocked `userId`. */
export function notify(notice: Pick<Notice, 'userId' | 'toUserId' | 'type' | 'businessType' | 'businessId'> & Partial<Notice>): void {
  if (notice.userId === notice.toUserId || blockOf(notice.toUserId, notice.userId)) return
  notices.put({ id: newId(), content: '', coverText: '', coverImage: '', ext: {}, createDate: now(), isRead: '0', ...notice })
  countAgain(notice.toUserId)
}

const upMsgCount: typeof dictateTypes.upMsgCount = 900

/** Makes the app reload the number of unread notices, on all phones and in all windows of a user. */
export function countAgain(userId: string): void {
  push(userId, commands.signal, { cmd: commands.signal, chatType: 2, to: userId, msgType: upMsgCount, content: '', extras: {} })
}

/** Adds a notice, unless the receiver already has an equal one. For example, if a user likes the same post again, this adds no notice. */
export function notifyOnce(notice: Parameters<typeof notify>[0]): void {
  const { userId, businessType, businessId, content } = notice
  const isSame = (other: Notice) => other.userId === userId && other.businessType === businessType && other.businessId === businessId && other.content === content
  if (!noticesFor(notice.toUserId).some(isSame)) notify(notice)
}

/** Removes the unread notice about a follower who has unfollowed the user again. Otherwise the app would count too many new followers. */
export function forgetFollow(userId: string, toUserId: string): void {
  const unseen = noticesFor(toUserId).filter((notice) => notice.userId === userId && Number(notice.type) === 8 && notice.isRead === '0')
  for (const { id } of unseen) notices.remove(id)
  if (unseen.length) countAgain(toUserId)
}
