import { refuseUnless } from '../family.ts'
import { table } from '../tables.ts'
import { dayStart, timeText } from '../times.ts'
import { moveCans } from './cans.ts'

interface SignRecord {
  userId: string
  date: string
}

const records = table<SignRecord>('sign', ({ userId, date }) => `${userId} ${date}`)
/** The rewards for checking in on seven days in a row, in grams of cans. On the eighth day, the first reward comes again. */
const rewards = [20, 20, 20, 30, 30, 30, 150]

/** Returns the reward for a daily check-in, in grams of cans. `day` is 1 for the first day in a row. */
export const rewardOf = (day: number): number => rewards[(day - 1) % rewards.length] ?? 0

// In this file, `away` is the number of days from today, negative for the past.
const dateOf = (away: number) => timeText(dayStart(away)).slice(0, 10)
export const hasSigned = (userId: string, away = 0): boolean => !!records.get(`${userId} ${dateOf(away)}`)

/** Returns on how many days in a row the user has checked in, up to and including the day `away`. */
export function daysInRow(userId: string, away = 0): number {
  let count = 0
  while (hasSigned(userId, away - count)) count += 1
  return count
}

export function signIn(userId: string, away = 0, createDate?: number): void {
  refuseUnless(!hasSigned(userId, away), '今天已经签到过了')
  records.put({ userId, date: dateOf(away) })
  moveCans(userId, rewardOf(daysInRow(userId, away)), '每日签到', createDate)
}
