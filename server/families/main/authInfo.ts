import type { AuthStatus } from '../../../src/api/user.ts'
import { refuseUnless, type Family } from '../../family.ts'
import { applications, review, underReview } from '../../records/applications.ts'
import { madeBefore } from '../../repeats.ts'
import { now } from '../../times.ts'

export default {
  isAuth({ userId }): AuthStatus {
    review(userId)
    const { isAuth = 0, reason = '' } = applications.get(userId) ?? {}
    return { isAuth, reason }
  },

  add({ input, userId }): void {
    const told = {
      userId,
      authType: input.number('authType'),
      name: input.text('name'),
      link: input.text('link'),
      address: input.text('address'),
      truename: input.text('truename'),
      mobile: input.text('mobile'),
      email: input.text('email'),
      authDesc: input.text('authDesc'),
    }
    if (madeBefore(applications.all(), told)) return
    refuseUnless(applications.get(userId)?.isAuth !== underReview, '审核中')
    refuseUnless(told.truename && told.mobile, '请填写完整的认证信息')
    applications.put({ ...told, createDate: now(), isAuth: underReview, reason: '' })
  },
} satisfies Family
