import { refuseUnless } from '../family.ts'
import { userOf, users } from './users.ts'

/** Gives a user so many grams of cans, or takes them where the number is negative. Every change of a balance goes through here. */
export function moveCans(userId: string, grams: number): void {
  const user = userOf(userId)
  const canNumber = user.canNumber + grams
  refuseUnless(canNumber >= 0, '积分不足')
  users.put({ ...user, canNumber })
}
