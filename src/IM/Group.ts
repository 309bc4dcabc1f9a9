import type { GroupDetail, Vest } from '@/api/group'
import { isSet } from '@/api/records'

/** A group as the chats show it, with the user's own standing in it. */
export interface Group {
  id: string
  name: string
  avatar: string
  brief: string
  isDelete: boolean
  /** Nobody but managers may write. */
  isSilent: boolean
  /** Members may open each other's pages from the group. */
  isAddFriend: boolean
  /** Members may invite. */
  isInvite: boolean
  /** Whoever wants to join is let in by a manager. */
  isInviteAuth: boolean
  isPublic: boolean
  addr: string
  labelId: string
  userCount: number
  /** The owner; empty until the record has come. */
  userId: string
  userName: string
  maxRecentMsg: number
  vest: Vest
  /** Bits of `ruleEnum`, negative for whoever is no member. */
  rule: number
  joinDate: string
  applyCount: number
}

/** What a member may do. `mute` makes a manager, and `not` asks for membership alone. */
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

/** What somebody may do in a group. Until its record has come nobody is kept from anything. */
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
