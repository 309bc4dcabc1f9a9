import { refuse, refuseUnless, Refusal } from '../family.ts'
import { blockOf } from './blocks.ts'
import { enterChat, leaveChat } from './chats.ts'
import { followOf } from './follows.ts'
import { groupApplies, openApplyOf } from './groupApplies.ts'
import { canManage, groups, ruleOf, type Group } from './groups.ts'
import { authorOf } from './users.ts'

const refusals = { member: '只有群成员可以操作', manager: '只有群主和管理员可以操作', owner: '只有群主可以操作' }

export function groupOf(id: string): Readonly<Group> {
  return groups.get(id) ?? refuse('不存在的聊天群')
}

/**
 * Returns a group. Throws a `Refusal` if the group was dissolved or the user doesn't have the role `part` there: "manager" is the owner or an
 * administrator.
 */
export function groupFor(part: keyof typeof refusals, id: string, userId: string): Readonly<Group> {
  const group = groupOf(id)
  refuseUnless(group.isDelete !== '1', '聊天群已解散')
  const has = { member: ruleOf(group, userId) >= 0, manager: canManage(group, userId), owner: group.userId === userId }
  refuseUnless(has[part], refusals[part])
  return group
}

/**
 * Throws a `Refusal` if the user can't add some of the `others` to a group, because they aren't friends or have blocked the user. The error
 * message contains only the names of these people, because the app adds the rest of the sentence.
 */
export function refuseStrangers(userId: string, others: string[]): void {
  const strangers = others.filter((other) => !followOf(userId, other) || !followOf(other, userId) || blockOf(other, userId))
  if (strangers.length) throw new Refusal(strangers.map((stranger) => authorOf(stranger).userName).join('、'), '10022')
}

/** Adds users to a group. If they have open requests to join, marks the requests as accepted. */
export function bringIn(group: Readonly<Group>, userIds: readonly string[]): void {
  const newcomers = [...new Set(userIds)].filter((userId) => !group.userIds.includes(userId))
  for (const userId of newcomers) {
    enterChat(userId, group.id)
    const apply = openApplyOf(group.id, userId)
    if (apply) groupApplies.put({ ...apply, status: 1 })
  }
  groups.put({ ...group, userIds: [...group.userIds, ...newcomers] })
}

/** Removes members from a group. Muted members stay in `mutedIds`, so that nobody can end a mute by leaving and joining again. */
export function takeOut(group: Readonly<Group>, userIds: readonly string[]): void {
  const without = (ids: readonly string[]) => ids.filter((id) => !userIds.includes(id))
  for (const userId of userIds) leaveChat(userId, group.id)
  groups.put({ ...group, userIds: without(group.userIds), adminIds: without(group.adminIds) })
}
