import { systemInfo } from './system'

/**
 * Keeps the browser's history in step with the open pages, so that its back and forward buttons, a reload and a
 * shared address work. The pages lead, the history follows: one loop compares the two and takes one step at a time.
 *
 * Each page has one history entry, whose state is the whole stack up to it. An entry added without a tap is skipped
 * by the real back button, so a refused back walks forward again instead of adding an entry.
 */
export interface HistoryEntry {
  id: string
  address: string
}

export interface HistoryFollower {
  /** The open pages have changed. */
  follow(): void
  /** The stack that the present entry was left with, after a reload for instance. */
  stored(): HistoryEntry[]
}

interface Sides {
  /** The open pages, lowest first. */
  pages(): HistoryEntry[]
  /** The user went to an entry that stands for these pages. The browser may have moved the pages on the screen already. */
  onTravel(entries: HistoryEntry[], isMovedByBrowser: boolean): void
  /** The user typed an address or followed a plain link. */
  onAddress(address: string): void
}

/**
 * How long the browser may take for a step of ours, in milliseconds. A busy phone needs seconds, and what comes too late is taken for
 * the user's step. A step beyond the oldest entry is never answered.
 */
const stepLimit = 10_000

export function followPages({ pages, onTravel, onAddress }: Sides): HistoryFollower {
  /** What the browser's entries stand for, as far as known, and which of them is the present one. */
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
      // On iPhones the page follows the finger that swipes. Before Safari 18 they don't tell.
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
    // A web page in a frame adds entries of its own to the history, which `go` would count as steps.
    const there = window.navigation?.entries()[(window.navigation.currentEntry?.index ?? 0) + steps]
    if (there) window.navigation.traverseTo(there.key).committed?.catch(() => {})
    else history.go(Math.max(steps, 1 - history.length))
    await Promise.race([arrived, tooLong])
    ownStepDone = undefined
    position += steps
    if (stackOf(history.state).at(-1)?.id !== entries[position]?.id) entries[position] = undefined
  }

  /** Makes an entry that stands for these pages: the present one, or a new one behind it. */
  function write(stack: HistoryEntry[]) {
    const place = stack.length - 1
    const address = `#/${stack[place]?.address ?? ''}`
    if (place > position) {
      history.pushState({ stack }, '', address)
      // The browser has forgotten what lay ahead.
      entries.length = place
    } else history.replaceState({ stack }, '', address)
    entries[place] = stack[place]
    position = place
  }

  /** A call that comes while it runs needs no run of its own: each step looks at the pages anew. */
  async function follow() {
    if (isRunning) return
    isRunning = true
    try {
      for (;;) {
        const wanted = pages()
        const wrong = wanted.findIndex((page, place) => page.id !== entries[place]?.id || page.address !== entries[place]?.address)
        // A wrong entry is written anew from the one before it, or in its own place.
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
