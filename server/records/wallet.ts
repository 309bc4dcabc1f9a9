import type { billTypes, UserExtractLog } from '../../src/api/wallet.ts'
import { refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now, timeText } from '../times.ts'

/** One line of a user's wallet. */
export interface MoneyLine {
  id: string
  userId: string
  /** Negative where it went out. */
  cents: number
  type: keyof typeof billTypes
  title: string
  /** Seconds. */
  createDate: number
}

const moneyLines = table<MoneyLine>('moneyLine', ({ id }) => id)
/** The oldest first. */
export const moneyLinesOf = gathered(moneyLines, ({ userId }) => userId)

/** In cents: the lines are all that is kept of a wallet. */
export function moneyOf(userId: string): number {
  return moneyLinesOf(userId).reduce((sum, { cents }) => sum + cents, 0)
}

/** Puts so many cents into a user's wallet, or takes them where the number is negative. */
export function moveMoney(userId: string, cents: number, type: MoneyLine['type'], title: string, createDate = now()): void {
  if (!cents) return
  refuseUnless(moneyOf(userId) + cents >= 0, '余额不足')
  moneyLines.put({ id: newId(), userId, cents, type, title, createDate })
}

export function billOf({ id, title, cents, createDate }: Readonly<MoneyLine>): UserExtractLog {
  return { id, title, money: Math.abs(cents) / 100, createDate: timeText(createDate) }
}
