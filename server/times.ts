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
