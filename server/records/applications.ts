import type { AuthRequest, AuthStatus } from '../../src/api/user.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'
import { userOf, users } from './users.ts'

interface Application extends AuthRequest, AuthStatus {
  userId: string
  /** Seconds. */
  createDate: number
}

/** A user's latest application to be certified. */
export const applications = table<Application>('application', (application) => application.userId)
export const underReview = 3
const passed = 1

/** Nobody reviews here: after a minute whatever was applied for has passed. */
export const isReviewed = (createDate: number): boolean => now() >= createDate + 60

/** That shows when the user looks again. */
export function review(userId: string): void {
  const application = applications.get(userId)
  if (application?.isAuth !== underReview || !isReviewed(application.createDate)) return
  applications.put({ ...application, isAuth: passed })
  users.put({ ...userOf(userId), approve: 1 })
}
