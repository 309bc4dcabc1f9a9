import type { UserGroupNotice } from '../../src/api/group.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** What those who run a group tell its members. */
export const groupNotices = table<UserGroupNotice>('userGroupNotice', (notice) => notice.id)

export const noticesIn = gathered(groupNotices, (notice) => notice.groupId)
