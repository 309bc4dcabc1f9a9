import type { UserGroupApply } from '../../src/api/group.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { authorOf } from './users.ts'

/** A request to join a group. */
export interface GroupApply extends Pick<UserGroupApply, 'id' | 'groupId' | 'userId' | 'inviteUserId' | 'status'> {
  /** Unix time in seconds. */
  createDate: number
}

export const groupApplies = table<GroupApply>('userGroupApply', (apply) => apply.id)

const appliesTo = gathered(groupApplies, (apply) => apply.groupId)

export const open: GroupApply['status'] = 0

/** Returns a group's requests with the given status, the latest first. */
export function appliesWith(groupId: string, status: number): Readonly<GroupApply>[] {
  return appliesTo(groupId).filter((apply) => apply.status === status).reverse()
}

export function openApplyOf(groupId: string, userId: string): Readonly<GroupApply> | undefined {
  return appliesWith(groupId, open).find((apply) => apply.userId === userId)
}

export function applyRowOf(apply: Readonly<GroupApply>): UserGroupApply {
  const { userName, avatarUrl } = authorOf(apply.userId)
  const inviteUserName = apply.inviteUserId && authorOf(apply.inviteUserId).userName
  return { ...apply, userName, userAvatar: avatarUrl, inviteUserName, createDate: timeText(apply.createDate) }
}
