import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'
import { userOf, users } from './users.ts'

/** One line of a user's cans, whose sum is the balance. */
export interface CanLine {
  id: string
  userId: string
  /** Negative where they were spent. */
  grams: number
  remark: string
  createDate: number
}

/** As the app names the way to pay with them. */
export const inCans = 2

const canLines = table<CanLine>('canLine', ({ id }) => id)
export const canLinesOf = gathered(canLines, ({ userId }) => userId)

/** Gives a user so many grams of cans, or takes them where the number is negative. Every change of a balance goes through here. */
export function moveCans(userId: string, grams: number, remark: string, createDate = now()): void {
  if (!grams) return
  const user = userOf(userId)
  const canNumber = user.canNumber + grams
  refuseUnless(canNumber >= 0, '积分不足')
  users.put({ ...user, canNumber })
  canLines.put({ id: newId(), userId, grams, remark, createDate })
}
