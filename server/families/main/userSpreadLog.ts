import type { UserSpreadLog } from '../../../src/api/invite.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { invitedBy, invites, inviterWith, noteInvite } from '../../records/invites.ts'
import { users } from '../../records/users.ts'
import { madeBefore } from '../../repeats.ts'

export default {
  bindCode({ input, userId }): void {
    const inviterId = inviterWith(input.text('code')).userId
    refuseUnless(inviterId !== userId, '不能绑定自己的邀请码')
    if (madeBefore(invites.all(), { userId, inviterId })) return
    refuseUnless(!invites.get(userId), '你已绑定过邀请人')
    noteInvite(userId, inviterId)
  },

  selfCount: ({ userId }): number => invitedBy(userId).length,
  selfList: ({ input, userId }): UserSpreadLog[] =>
    page(invitedBy(userId).toReversed(), input).map((invite) => {
      const { mobile = '', userName = '' } = users.get(invite.userId) ?? {}
      // Hides the middle of the phone number, which the inviter needn't know.
      return { id: invite.userId, userName, mobile: mobile.replace(/^(...).*(....)$/, '$1****$2') }
    }),
} satisfies Family
