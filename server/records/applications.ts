import type { AuthRequest, AuthStatus } from '../../src/api/user.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'
import { userOf, users } from './users.ts'

interface Application extends AuthRequest, AuthStatus {
  userId: string
  /** Unix time in seconds. */
  createDate: number
}

/** Each user's latest request for certification. */
export const applications = table<Application>('application', (application) => application.userId)
export const underReview = 3
const passed = 1

/** There is no real review: requests for certification and new shops are approved after one minute. */
export const isReviewed = (createDate: number): boolean => now() >= createDate + 60

/** If the user's request for certification was approved meanwhile, marks the user as certified. */
export function review(userId: string): void {
  const application = applications.get(userId)
  if (application?.isAuth !== underReview || !isReviewed(application.createDate)) return
  applications.put({ ...application, isAuth: passed })
  users.put({ ...userOf(userId), approve: 1 })
}
