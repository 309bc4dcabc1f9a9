import type { billTypes, UserExtractLog } from '../../src/api/wallet.ts'
import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now, timeText } from '../times.ts'

/** A change of a user's balance of money. */
export interface MoneyLine {
  id: string
  userId: string
  /** Negative if money was taken from the balance. */
  cents: number
  type: keyof typeof billTypes
  title: string
  /** Unix time in seconds. */
  createDate: number
}

const moneyLines = table<MoneyLine>('moneyLine', ({ id }) => id)
/** Returns all changes of a user's balance, the oldest first. */
export const moneyLinesOf = gathered(moneyLines, ({ userId }) => userId)

/** Returns a user's balance in cents. It is the sum of all changes. */
export function moneyOf(userId: string): number {
  return moneyLinesOf(userId).reduce((sum, { cents }) => sum + cents, 0)
}

/**
 * Adds money to a user's balance, or takes it if `cents` is negative. Only refunds (type 5) can take more than a seller has. The seller's later
 * income then pays for them.
 */
export function moveMoney(userId: string, cents: number, type: MoneyLine['type'], title: string, createDate = now()): void {
  if (!cents) return
  refuseUnless(cents > 0 || type === 5 || moneyOf(userId) + cents >= 0, '余额不足')
  moneyLines.put({ id: newId(), userId, cents, type, title, createDate })
}

export function billOf({ id, title, cents, createDate }: Readonly<MoneyLine>): UserExtractLog {
  return { id, title, money: Math.abs(cents) / 100, createDate: timeText(createDate) }
}
