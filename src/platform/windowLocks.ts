/**
 * What one window of the app does and the others leave to it, until that window is gone, however it went. Where a browser knows
 * no locks, everything is free.
 */
const held = new Set<string>()

export function holdForLife(name: string): void {
  if (held.has(name)) return
  held.add(name)
  void navigator.locks?.request(name, () => new Promise(() => {}))
}

/** Waits for another window, if one holds it. */
export async function untilFree(name: string): Promise<void> {
  if (!held.has(name)) await navigator.locks?.request(name, () => {})
}

/** Takes what no window has, until `end`. Gives whether it was free. */
export function holdUntil(name: string, end: Promise<void>): Promise<boolean> {
  return new Promise((resolve) => {
    const isFree = () => resolve(true)
    if (!navigator.locks) return isFree()
    const hold = (lock: unknown) => {
      resolve(Boolean(lock))
      return lock ? end : undefined
    }
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(isFree)
  })
}
