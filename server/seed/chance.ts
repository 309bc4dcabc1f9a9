import { now } from '../times.ts'

/** The first state of the random number generator. It is fixed, so that the demo data is almost the same each time. */
const firstState = 20
let state = firstState

/**
 * Restarts the sequence of random numbers. The time of day influences how many numbers were already used, so without a restart, the data that
 * is created next could be different each time.
 */
export function restartChance(): void {
  state = firstState
}

export function chance(): number {
  state = (state + 0x6d2b79f5) | 0
  let value = Math.imul(state ^ (state >>> 15), 1 | state)
  value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
  return ((value ^ (value >>> 14)) >>> 0) / 4294967296
}

export function between(low: number, high: number): number {
  return Math.floor(low + chance() * (high - low + 1))
}

export function shuffled<Item>(items: readonly Item[]): Item[] {
  return items.map((item) => [chance(), item] as const).sort(([one], [other]) => one - other).map(([, item]) => item)
}

export const day = 24 * 3600
export const present = now()

/** Returns a random time in about the last `days` days, in seconds. It is mostly in the daytime, and recent days are more frequent. */
export function recently(days: number): number {
  const date = new Date((present - chance() ** 1.7 * days * day) * 1000)
  date.setHours(between(7, 23), between(0, 59), between(0, 59))
  const time = Math.floor(date.getTime() / 1000)
  return time < present ? time : present - between(60, 6 * 3600)
}

/** Returns a random time within `days` days after `time`, but not in the future. Both times are in seconds. */
export function after(time: number, days = 4): number {
  return Math.floor(time + chance() * Math.min(present - time, days * day))
}

/** Returns a random time near the last occurrence of this date: at most nine days away, and not in the future. */
export function lastAround(month: number, dayOfMonth: number): number {
  const date = new Date(present * 1000)
  date.setMonth(month - 1, dayOfMonth)
  if (date.getTime() > present * 1000) date.setFullYear(date.getFullYear() - 1)
  return Math.min(date.getTime() / 1000 + between(-9 * day, 9 * day), present - between(600, day)) | 0
}
