import type { GroupDetail, Vest } from '@/api/group'
import { isSet } from '@/api/records'

/** A group chat, with the user's own role and rights in it. */
export interface Group {
  id: string
  name: string
  avatar: string
  brief: string
  isDelete: boolean
  /** True if only managers may write. */
  isSilent: boolean
  /** Always true, because the server doesn't send this setting. */
  isAddFriend: boolean
  /** True if ordinary members may invite people. */
  isInvite: boolean
  /** True if a manager must approve new members. */
  isInviteAuth: boolean
  isPublic: boolean
  addr: string
  labelId: string
  userCount: number
  /** The owner's id. Empty until the group's record is loaded. */
  userId: string
  userName: string
  maxRecentMsg: number
  vest: Vest
  /** The user's rights, as bits of `ruleEnum`. Negative if the user isn't a member or the group was dissolved. */
  rule: number
  joinDate: string
  applyCount: number
}

/**
 * The rights in a group, as bits. Members with the right `mute` are managers. `not` isn't a right: `hasAuth(rule, not)` is true unless
 * `rule` is negative.
 */
export const ruleEnum = { not: 0, add: 1, edit: 2, remove: 4, send: 8, mute: 16, ungroup: 32 } as const

export function hasAuth(rule = 0, bit: number): boolean {
  return rule >= 0 && (rule & bit) === bit
}

export function creatNullIns(known: Partial<Group> & Pick<Group, 'id'>): Group {
  return {
    name: '', avatar: '', brief: '', isDelete: false, isSilent: false, isAddFriend: true, isInvite: true, isInviteAuth: false,
    isPublic: false, addr: '', labelId: '', userCount: 0, userId: '', userName: '', maxRecentMsg: 0,
    vest: '', rule: 0, joinDate: '', applyCount: 0,
    ...known,
  }
}

export function origin2Ins(detail: GroupDetail): Group {
  const { id, name, avatar, brief, addr = '', labelId = '', userId, userName = '', maxRecentMsg = 0, applyCount = 0 } = detail
  return {
    id, name, avatar, brief, addr, labelId, userId, userName, maxRecentMsg, applyCount, isAddFriend: true,
    isDelete: isSet(detail.isDelete),
    isSilent: isSet(detail.isSilent),
    isInvite: isSet(detail.isInvite),
    isInviteAuth: isSet(detail.isInviteAuth),
    isPublic: isSet(detail.isPublic),
    userCount: Math.max(0, detail.userCount || 0),
    vest: detail.myVest,
    rule: detail.myRule,
    joinDate: detail.myJoinDate,
  }
}

/** Returns what a user may do in a group. Until the group's record is loaded, the user counts as a member who may write. */
export function rightsIn(group: Group | undefined, userId: string) {
  const isLoaded = Boolean(group?.userId)
  const isMember = hasAuth(group?.rule, ruleEnum.not)
  const canManage = hasAuth(group?.rule, ruleEnum.mute)
  let muteReason = ''
  if (isLoaded && !isMember) muteReason = '无法在已退出的群聊发消息'
  else if (isLoaded && !canManage && group?.isSilent) muteReason = '全员禁言中'
  else if (isLoaded && !canManage && !hasAuth(group?.rule, ruleEnum.send)) muteReason = '您已被禁言'
  return { isMember, canManage, isMaster: isMember && group?.userId === userId, muteReason }
}
