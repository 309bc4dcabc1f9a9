import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'
import { userOf, users } from './users.ts'

/** A change of a user's balance of cans. The balance is the sum of all changes. */
export interface CanLine {
  id: string
  userId: string
  /** Negative if cans were taken from the balance. */
  grams: number
  remark: string
  createDate: number
}

/** The `payType` of a payment in cans. */
export const inCans = 2

const canLines = table<CanLine>('canLine', ({ id }) => id)
export const canLinesOf = gathered(canLines, ({ userId }) => userId)

/** Adds cans to a user's balance, or takes them if `grams` is negative. Every change of a balance must use this function. */
export function moveCans(userId: string, grams: number, remark: string, createDate = now()): void {
  if (!grams) return
  const user = userOf(userId)
  const canNumber = user.canNumber + grams
  refuseUnless(canNumber >= 0, '积分不足')
  users.put({ ...user, canNumber })
  canLines.put({ id: newId(), userId, grams, remark, createDate })
}
