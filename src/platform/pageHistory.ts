import { systemInfo } from './system'

/**
 * Keeps the browser's history equal to the open pages, so that the back button, a reload and a shared address work. After each change of
 * the pages, `follow` corrects the history step by step. Each entry stores its own page and all pages below.
 *
 * If a page refuses to close, `follow` moves the browser forward to the page's entry. A new entry wouldn't work, because browsers skip
 * entries that were added without a tap.
 */

export interface HistoryEntry {
  id: string
  address: string
}

export interface HistoryFollower {
  /** Call this when the open pages have changed. */
  follow(): void
  /** Returns the pages that are stored in the current entry, for example after a reload. */
  stored(): HistoryEntry[]
}

interface Sides {
  pages(): HistoryEntry[]
  /**
   * The user has moved to a history entry with these pages. `isMovedByBrowser` is true if the browser may have already animated the change
   * of pages.
   */
  onTravel(entries: HistoryEntry[], isMovedByBrowser: boolean): void
  /** The user has entered an address or tapped a plain link. */
  onAddress(address: string): void
}

/**
 * How long `walk` waits for the browser, in milliseconds. A busy phone can need seconds for a step. Without a limit, `walk` could wait
 * forever, because browsers ignore a step beyond the oldest entry.
 */
const stepLimit = 10_000

export function followPages({ pages, onTravel, onAddress }: Sides): HistoryFollower {
  /** `entries` contains the page of each history entry, or undefined if it isn't known. `position` is the index of the current entry. */
  let entries: (HistoryEntry | undefined)[] = [...stackOf(history.state)]
  let position = Math.max(entries.length - 1, 0)
  let isRunning = false
  let ownStepDone: (() => void) | undefined

  window.addEventListener('popstate', (event) => {
    if (ownStepDone) return ownStepDone()
    const travelled = stackOf(event.state)
    if (travelled.length) {
      entries.splice(0, travelled.length, ...travelled)
      position = travelled.length - 1
      // After a swipe, iPhones have already animated the change of pages. Safari before 18 doesn't report swipes, so there every step counts
      // as a swipe.
      onTravel(travelled, event.hasUAVisualTransition ?? systemInfo.platform === 'ios')
    } else {
      entries = [...entries.slice(0, position + 1), undefined]
      position += 1
      onAddress(location.hash.replace(/^#\/?/, ''))
    }
    follow()
  })

  async function walk(steps: number) {
    const arrived = new Promise<void>((resolve) => (ownStepDone = resolve))
    const tooLong = new Promise<void>((resolve) => setTimeout(resolve, stepLimit))
    // Prefers `traverseTo`, because `history.go` also counts the entries that a web page in an iframe has added to the history.
    const there = window.navigation?.entries()[(window.navigation.currentEntry?.index ?? 0) + steps]
    if (there) window.navigation.traverseTo(there.key).committed?.catch(() => {})
    else history.go(Math.max(steps, 1 - history.length))
    await Promise.race([arrived, tooLong])
    ownStepDone = undefined
    position += steps
    if (stackOf(history.state).at(-1)?.id !== entries[position]?.id) entries[position] = undefined
  }

  /** Writes the pages into the current entry, or into a new one after it. */
  function write(stack: HistoryEntry[]) {
    const place = stack.length - 1
    const address = `#/${stack[place]?.address ?? ''}`
    if (place > position) {
      history.pushState({ stack }, '', address)
      // `pushState` has deleted the browser's entries after this one.
      entries.length = place
    } else history.replaceState({ stack }, '', address)
    entries[place] = stack[place]
    position = place
  }

  /**
   * Corrects the history until it matches the open pages. If this function is already running, a second call returns at once: the running
   * loop compares the latest pages at each step.
   */
  async function follow() {
    if (isRunning) return
    isRunning = true
    try {
      for (;;) {
        const wanted = pages()
        const wrong = wanted.findIndex((page, place) => page.id !== entries[place]?.id || page.address !== entries[place]?.address)
        // The entry to which the browser moves first. From there, `write` overwrites the wrong entry or adds a new one.
        const goal = wrong < 0 ? wanted.length - 1 : Math.min(Math.max(position, wrong - 1), wrong)
        if (position !== goal) await walk(goal - position)
        else if (wrong >= 0) write(wanted.slice(0, wrong + 1))
        else return
      }
    } finally {
      isRunning = false
    }
  }

  return { follow: () => void follow(), stored: () => stackOf(history.state) }
}

function stackOf(state: unknown): HistoryEntry[] {
  const stack = (state as { stack?: unknown } | null)?.stack
  return Array.isArray(stack) ? (stack as HistoryEntry[]) : []
}
