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
  /** The user went to an entry that stands for these pages. The browser may have shown the way there already. */
  onTravel(entries: HistoryEntry[], isShown: boolean): void
  /** The user typed an address or followed a plain link. */
  onAddress(address: string): void
}

/**
 * How long a step of our own may take. A busy phone needs more than a moment, and what came later would count as the user's step.
 * Past the entries that a browser keeps, nothing ever answers.
 */
const stepLimit = 10_000

export function followPages({ pages, onTravel, onAddress }: Sides): HistoryFollower {
  /** What the browser's entries stand for, as far as known, and which of them is the present one. */
  let entries: (HistoryEntry | undefined)[] = [...stackOf(history.state)]
  let position = Math.max(entries.length - 1, 0)
  let isRunning = false
  let hasNews = false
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
    // Pages inside a frame have entries of their own, which a number of steps would count.
    const there = window.navigation?.entries()[(window.navigation.currentEntry?.index ?? 0) + steps]
    if (there) window.navigation.traverseTo(there.key).committed?.catch(() => {})
    else history.go(Math.max(steps, 1 - history.length))
    await Promise.race([arrived, tooLong])
    ownStepDone = undefined
    position += steps
    if (stackOf(history.state).at(-1)?.id !== entries[position]?.id) entries[position] = undefined
  }

  async function catchUp() {
    for (;;) {
      const wanted = pages()
      const top = wanted.length - 1
      const firstWrong = wanted.findIndex((page, index) => page.id !== entries[index]?.id || page.address !== entries[index]?.address)
      const right = firstWrong < 0 ? top : firstWrong
      if (position > right) await walk(right - position)
      else if (firstWrong < 0 && position === top) break
      else if (firstWrong < 0 || position < firstWrong - 1) await walk((firstWrong < 0 ? top : firstWrong - 1) - position)
      else {
        const isNew = position < firstWrong
        const state = { stack: wanted.slice(0, firstWrong + 1) }
        const address = '#/' + (wanted[firstWrong]?.address ?? '')
        if (isNew) history.pushState(state, '', address)
        else history.replaceState(state, '', address)
        if (isNew) entries.length = firstWrong
        entries[firstWrong] = wanted[firstWrong]
        position = firstWrong
      }
    }
  }

  async function follow() {
    hasNews = true
    if (isRunning) return
    isRunning = true
    try {
      while (hasNews) {
        hasNews = false
        await catchUp()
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
