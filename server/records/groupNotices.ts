import type { UserGroupNotice } from '../../src/api/group.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'

/** An announcement to the members of a group. */
export interface GroupNotice extends Omit<UserGroupNotice, 'createDate'> {
  /** Unix time in seconds. */
  createDate: number
}

export const groupNotices = table<GroupNotice>('userGroupNotice', (notice) => notice.id)

export const noticesIn = gathered(groupNotices, (notice) => notice.groupId)

export function noticeInfoOf({ createDate, ...notice }: Readonly<GroupNotice>): UserGroupNotice {
  return { ...notice, createDate: timeText(createDate) }
}
