import type { UserGroupApply } from '../../../src/api/group.ts'
import { page, refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { applyRowOf, appliesWith, groupApplies, open, openApplyOf, type GroupApply } from '../../records/groupApplies.ts'
import { bringIn, groupFor, groupOf } from '../../records/members.ts'
import { userOf } from '../../records/users.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'

export default {
  cardInviteAdd({ input, userId }): void {
    const group = groupOf(input.text('groupId'))
    refuseUnless(group.isDelete !== '1', '聊天群已解散')
    refuseUnless(!group.userIds.includes(userId), '您已在该聊天群中')
    refuseUnless(userOf(userId).mobile, '请先绑定手机号')
    if (openApplyOf(group.id, userId)) return
    const [inviteUserId = ''] = group.userIds.filter((id) => id === input.text('inviteUserId'))
    groupApplies.put({ id: newId(), groupId: group.id, userId, inviteUserId, status: open, createDate: now() })
  },
  revokeApply({ input, userId }): void {
    const group = groupOf(input.text('id'))
    refuseUnless(!group.userIds.includes(userId), '该申请已处理')
    const apply = openApplyOf(group.id, userId)
    if (apply) groupApplies.remove(apply.id)
  },

  joinUserApplyCount: (call): number => appliesFor(call).length,
  joinUserApplyList: (call): UserGroupApply[] => page(appliesFor(call), call.input).map(applyRowOf),

  allowUserJoin(call): void {
    const apply = openApplyIn(call)
    bringIn(groupOf(apply.groupId), [apply.userId])
  },
  rejectUserJoin: (call): void => void groupApplies.put({ ...openApplyIn(call), status: 2 }),
} satisfies Family

function appliesFor({ input, userId }: Call): Readonly<GroupApply>[] {
  return appliesWith(groupFor('manager', input.text('groupId'), userId).id, input.number('status'))
}

function openApplyIn({ input, userId }: Call): Readonly<GroupApply> {
  const apply = groupApplies.get(input.text('id')) ?? refuse('该申请已撤回')
  groupFor('manager', apply.groupId, userId)
  refuseUnless(apply.status === open, '该申请已处理')
  return apply
}
