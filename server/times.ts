/** Seconds, the unit of most times that the servers send. */
export function now(): number {
  return Math.floor(Date.now() / 1000)
}

/** "yyyy-MM-dd HH:mm:ss", the form of times that are sent as text. */
export function timeText(seconds = now()): string {
  return new Date(seconds * 1000).toLocaleString('sv-SE')
}

/** "yyyy-MM-dd" */
export function today(): string {
  return timeText().slice(0, 10)
}

/** The first second of the day that is so many days from today. */
export function dayStart(away = 0): number {
  const date = new Date()
  date.setHours(0, 0, 0, 0)
  date.setDate(date.getDate() + away)
  return date.getTime() / 1000
}

/** Days since Monday. */
export const weekday = (): number => (new Date().getDay() + 6) % 7
