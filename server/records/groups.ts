import type { DynamicInfo } from '../../src/api/dynamic.ts'
import type { GroupDetail, UserGroup, UserGroupRel, Vest } from '../../src/api/group.ts'
import { labelNameOf } from '../seed/groupLabels.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { appliesWith, open } from './groupApplies.ts'
import { authorOf } from './users.ts'

/** A group chat. */
export interface Group extends Pick<GroupDetail, 'id' | 'name' | 'avatar' | 'brief' | 'isDelete' | 'isSilent' | 'isInvite' | 'isInviteAuth' | 'isPublic' | 'addr' | 'labelId'> {
  /** The owner, who is also in `userIds`. */
  userId: string
  userIds: string[]
  adminIds: string[]
  /** Users who may not write. They stay muted if they leave the group and come back. */
  mutedIds: string[]
  longitude?: number
  latitude?: number
  /** The time when the group's location was last changed, as Unix time in seconds. */
  placeDate?: number
  /** Unix time in seconds. */
  createDate: number
}

export const groups = table<Group>('userGroup', (group) => group.id)

export function publicGroups(): Readonly<Group>[] {
  return groups.all().filter(({ isPublic, isDelete }) => isPublic === '1' && isDelete !== '1')
}

/** Returns true if everybody can find and join the group without being accepted by an administrator. */
export function isOpenToAll(id: string): boolean {
  const group = groups.get(id)
  return group?.isPublic === '1' && group.isInviteAuth !== '1'
}

export function newGroup(known: Pick<Group, 'id' | 'name' | 'avatar' | 'userId' | 'userIds' | 'createDate'> & Partial<Group>): Group {
  return { brief: '', isDelete: '0', isSilent: '0', isInvite: '1', isInviteAuth: '0', isPublic: '1', adminIds: [], mutedIds: [], ...known }
}

export function groupRowOf({ id, name, avatar, userIds, brief, labelId }: Readonly<Group>): UserGroup {
  return { id, name, avatar, userCount: userIds.length, brief, labelName: labelNameOf(labelId) }
}

/** Returns the details of a group, with the user's role and rights in the group. For a guest, `userId` is empty. */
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

/**
 * Returns a user's rights in a group as a sum: 1 add members, 2 edit the group, 4 remove members, 8 write messages, 16 mute members, 32
 * dissolve the group. Returns -1 if the user isn't a member or the group was dissolved. Ignores the group's settings, which can also let all
 * members add others (`isInvite`) or mute all members (`isSilent`).
 */
export function ruleOf(group: Readonly<Group>, userId: string): number {
  if (group.isDelete === '1' || !group.userIds.includes(userId)) return rights.stranger
  const vest = vestOf(group, userId)
  if (vest) return vest === '群主' ? rights.everything : rights.manager
  return group.mutedIds.includes(userId) ? rights.muted : rights.member
}

/** Returns true for the owner and the administrators. Returns false for everybody if the group was dissolved. */
export function canManage(group: Readonly<Group>, userId: string): boolean {
  return ruleOf(group, userId) >= rights.manager
}

/** Returns the group chat that a post links to. Returns undefined if there is none or the group was dissolved. */
export function linkedGroup(id: string): DynamicInfo['dyRelGroup'] {
  const group = groups.get(id)
  return group && group.isDelete !== '1' ? groupRowOf(group) : undefined
}
