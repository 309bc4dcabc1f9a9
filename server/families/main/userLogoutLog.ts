import type { DestroyStatus } from '../../../src/api/user.ts'
import { refuseUnless, type Family } from '../../family.ts'
import { table } from '../../tables.ts'

/** Requests to delete an account; the operator's staff decides about them. */
const requests = table<DestroyStatus & { userId: string }>('destroy', (request) => request.userId)
const rejected = 2

export default {
  getStatus: ({ userId }): DestroyStatus | undefined => requests.get(userId),

  apply({ userId }): void {
    refuseUnless((requests.get(userId)?.status ?? rejected) === rejected, '您已提交过注销申请')
    requests.put({ userId, status: 1, rejectReason: '' })
  },
} satisfies Family
