/** Returns the current Unix time in seconds. */
export function now(): number {
  return Math.floor(Date.now() / 1000)
}

/** Returns a time as "yyyy-MM-dd HH:mm:ss", the format of times that are sent as text. */
export function timeText(seconds = now()): string {
  return new Date(seconds * 1000).toLocaleString('sv-SE')
}

/** Returns the date of today as "yyyy-MM-dd". */
export function today(): string {
  return timeText().slice(0, 10)
}

/** Returns the time at which a day begins, in seconds. `away` is the number of days from today, negative for the past. */
export function dayStart(away = 0): number {
  const date = new Date()
  date.setHours(0, 0, 0, 0)
  date.setDate(date.getDate() + away)
  return date.getTime() / 1000
}

/** Returns the number of days since Monday. */
export const weekday = (): number => (new Date().getDay() + 6) % 7
