import type { NoticeItem, SentMessage } from '../src/api/notice.ts'
import { newId, table } from './records.ts'
import { now } from './times.ts'

/** A personal notice: what `userId` did that `toUserId` should know. The types are `types` and `tosEnum` of the app's notices. */
export interface Notice extends Pick<SentMessage, 'id' | 'userId' | 'type' | 'businessType' | 'businessId' | 'content' | 'coverText' | 'coverImage' | 'createDate' | 'isRead'> {
  toUserId: string
  ext: NoticeItem
}

export const notices = table<Notice>('notice', (notice) => notice.id)

/** Leaves a notice for its receiver, unless that is who did it. */
export function notify(notice: Pick<Notice, 'userId' | 'toUserId' | 'type' | 'businessType' | 'businessId'> & Partial<Notice>): void {
  if (notice.userId === notice.toUserId) return
  notices.put({ id: newId(), content: '', coverText: '', coverImage: '', ext: {}, createDate: now(), isRead: '0', ...notice })
}
