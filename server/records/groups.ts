import type { DynamicInfo } from '../../src/api/dynamic.ts'
import type { GroupDetail, UserGroup, UserGroupRel, Vest } from '../../src/api/group.ts'
import { labelNameOf } from '../seed/groupLabels.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { appliesWith, open } from './groupApplies.ts'
import { authorOf } from './users.ts'

/** A group chat. */
export interface Group extends Pick<GroupDetail, 'id' | 'name' | 'avatar' | 'brief' | 'isDelete' | 'isSilent' | 'isInvite' | 'isInviteAuth' | 'isPublic' | 'addr' | 'labelId'> {
  /** The owner, who is one of the members. */
  userId: string
  userIds: string[]
  /** Members who help to run it. */
  adminIds: string[]
  /** Members who may not write. */
  mutedIds: string[]
  longitude?: number
  latitude?: number
  /** When the place was changed last, in seconds. */
  placeDate?: number
  /** Seconds. */
  createDate: number
}

export const groups = table<Group>('userGroup', (group) => group.id)

export function publicGroups(): Readonly<Group>[] {
  return groups.all().filter(({ isPublic, isDelete }) => isPublic === '1' && isDelete !== '1')
}

export function newGroup(known: Pick<Group, 'id' | 'name' | 'avatar' | 'userId' | 'userIds' | 'createDate'> & Partial<Group>): Group {
  return { brief: '', isDelete: '0', isSilent: '0', isInvite: '1', isInviteAuth: '0', isPublic: '1', adminIds: [], mutedIds: [], ...known }
}

export function groupRowOf({ id, name, avatar, userIds, brief, labelId }: Readonly<Group>): UserGroup {
  return { id, name, avatar, userCount: userIds.length, brief, labelName: labelNameOf(labelId) }
}

/** A guest may read it too. */
export function groupDetailOf(group: Readonly<Group>, userId = ''): GroupDetail {
  const { brief, isDelete, isSilent, isInvite, isInviteAuth, isPublic, addr, labelId, createDate } = group
  return {
    ...groupRowOf(group),
    brief, isDelete, isSilent, isInvite, isInviteAuth, isPublic, addr, labelId,
    userId: group.userId,
    userName: authorOf(group.userId).userName,
    myVest: vestOf(group, userId),
    myRule: ruleOf(group, userId),
    myJoinDate: timeText(createDate),
    applyCount: canManage(group, userId) ? appliesWith(group.id, open).length : 0,
  }
}

export function memberOf(group: Readonly<Group>, userId: string): UserGroupRel {
  const { userName, avatarUrl } = authorOf(userId)
  return { id: `${group.id} ${userId}`, userId, userName, avatar: avatarUrl, vest: vestOf(group, userId), rule: ruleOf(group, userId) }
}

export function vestOf({ userId: owner, adminIds }: Readonly<Group>, userId: string): Vest {
  if (userId === owner) return '群主'
  return adminIds.includes(userId) ? '管理员' : ''
}

const rights = { everything: 63, manager: 31, member: 8, muted: 0, stranger: -1 }

/** In bits: 1 add, 2 edit, 4 remove, 8 write, 16 mute, 32 dissolve. A dissolved group has no members. */
export function ruleOf(group: Readonly<Group>, userId: string): number {
  if (group.isDelete === '1' || !group.userIds.includes(userId)) return rights.stranger
  const vest = vestOf(group, userId)
  if (vest) return vest === '群主' ? rights.everything : rights.manager
  return group.mutedIds.includes(userId) ? rights.muted : rights.member
}

/** Whether somebody helps to run a group. */
export function canManage(group: Readonly<Group>, userId: string): boolean {
  return ruleOf(group, userId) >= rights.manager
}

/** The group chat that a post is linked to. */
export function linkedGroup(id: string): DynamicInfo['dyRelGroup'] {
  const group = groups.get(id)
  return group && group.isDelete !== '1' ? groupRowOf(group) : undefined
}
