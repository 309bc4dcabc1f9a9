import type { StateInGroup, UserGroupRel } from '../../../src/api/group.ts'
import { page, refuseUnless, type Call, type Family } from '../../family.ts'
import { openApplyOf } from '../../records/groupApplies.ts'
import { groups, memberOf, vestOf, type Group } from '../../records/groups.ts'
import { groupFor, groupOf } from '../../records/members.ts'
import { authorOf } from '../../records/users.ts'

const mostAdmins = 5

export default {
  /** Returns the members of a group: the owner, the administrators, then the others. `vest` selects a role; "成员" is an ordinary member. */
  member(call): UserGroupRel[] {
    const { input, userId } = call
    const group = groupOf(input.text('id'))
    refuseUnless(group.isPublic === '1' || group.userIds.includes(userId), '只有群成员可以查看')
    const vest = input.text('vest')
    const inOrder = [...new Set([group.userId, ...group.adminIds, ...group.userIds])]
    return membersIn(call, group, inOrder.filter((id) => !vest || vest === (vestOf(group, id) || '成员')))
  },
  silentUserList(call): UserGroupRel[] {
    const group = groupFor('manager', call.input.text('id'), call.userId)
    return membersIn(call, group, group.mutedIds.filter((id) => group.userIds.includes(id)))
  },

  myStatus({ input, userId }): StateInGroup {
    const group = groupOf(input.text('id'))
    if (group.userIds.includes(userId)) return 2
    return openApplyOf(group.id, userId) ? 1 : 0
  },

  setAdmin({ input, userId }): void {
    const group = groupFor('owner', input.text('id'), userId)
    const id = input.text('userId')
    refuseUnless(group.userIds.includes(id) && !vestOf(group, id), '只能选择普通成员')
    refuseUnless(group.adminIds.length < mostAdmins, `最多设置${mostAdmins}位管理员`)
    groups.put({ ...group, adminIds: [...group.adminIds, id], mutedIds: group.mutedIds.filter((each) => each !== id) })
  },
  cancelAdmin({ input, userId }): void {
    const group = groupFor('owner', input.text('id'), userId)
    groups.put({ ...group, adminIds: group.adminIds.filter((id) => id !== input.text('userId')) })
  },
} satisfies Family

function membersIn({ input }: Call, group: Readonly<Group>, userIds: string[]): UserGroupRel[] {
  const name = input.text('name').toLowerCase()
  return page(name ? userIds.filter((id) => authorOf(id).userName.toLowerCase().includes(name)) : userIds, input).map((id) => memberOf(group, id))
}
