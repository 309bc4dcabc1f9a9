import type { AuthRequest, AuthStatus } from '../../../src/api/user.ts'
import { refuseUnless, type Family } from '../../family.ts'
import { table } from '../../tables.ts'

interface Application extends AuthRequest, AuthStatus {
  userId: string
}

/** A user's latest application to be certified; who decides about it works elsewhere. */
const applications = table<Application>('application', (application) => application.userId)
const underReview = 3

export default {
  isAuth({ userId }): AuthStatus {
    const { isAuth = 0, reason = '' } = applications.get(userId) ?? {}
    return { isAuth, reason }
  },

  add({ input, userId }): void {
    refuseUnless(applications.get(userId)?.isAuth !== underReview, '审核中')
    refuseUnless(input.text('truename') && input.text('mobile'), '请填写完整的认证信息')
    applications.put({
      userId,
      isAuth: underReview,
      reason: '',
      authType: input.number('authType'),
      name: input.text('name'),
      link: input.text('link'),
      address: input.text('address'),
      truename: input.text('truename'),
      mobile: input.text('mobile'),
      email: input.text('email'),
      authDesc: input.text('authDesc'),
    })
  },
} satisfies Family
