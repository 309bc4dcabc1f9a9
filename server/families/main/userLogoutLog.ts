import type { DestroyStatus } from '../../../src/api/user.ts'
import type { Family } from '../../family.ts'
import { table } from '../../tables.ts'

/** The users' requests to delete their accounts. This backend only stores the requests and never deletes an account. */
const requests = table<DestroyStatus & { userId: string }>('destroy', (request) => request.userId)

export default {
  getStatus: ({ userId }): DestroyStatus | undefined => requests.get(userId),
  apply: ({ userId }): void => void requests.put({ userId, status: 1, rejectReason: '' }),
} satisfies Family
