/**
 * Locks for tasks that only one window of the app should do. A lock ends when its window closes or crashes. In browsers without locks,
 * every lock is free.
 */

/** The names of the locks that `holdForLife` has taken or is still waiting for. */
const held = new Set<string>()

/** Takes the lock as soon as no other window holds it, and keeps it until this window is closed. */
export function holdForLife(name: string): void {
  if (held.has(name)) return
  held.add(name)
  void navigator.locks?.request(name, () => new Promise(() => {}))
}

/** Waits until no other window holds the lock. */
export async function untilFree(name: string): Promise<void> {
  if (!held.has(name)) await navigator.locks?.request(name, () => {})
}

/** If the lock is free, takes it until `end` resolves. Returns whether the lock was free. */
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
