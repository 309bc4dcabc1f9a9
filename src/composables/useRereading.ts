import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Calls `readAgain` when another page or another window has changed something that the loader asks about, by a call made with
 * `change`. What its own page changes the page shows by itself: then only `noteOwn` is called. Gives a function in which the loader
 * has to run.
 *
 * Nothing on the page gives way to anything older. What was asked for before a change, also one of this page, is asked for once more.
 * A reply that the phone has kept only counts while nothing `isThere`.
 */
export function useRereading(readAgain: (changed: string) => void, isThere: () => boolean, noteOwn = () => {}) {
  const kinds = new Set<string>()
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  let changes = 0
  let readings = 0
  useAppEvent('changed', ({ kind, by }) => {
    changes += 1
    const isOwn = by && (!page || (page.isSeen && page.id === by))
    if (!concerns(kind, kinds)) return
    if (isOwn) noteOwn()
    else readAgain(kind)
  })
  return async function read<Result>(load: () => Promise<Result>): Promise<Result> {
    const [change, reading] = [changes, (readings += 1)]
    const result = await notingKinds(kinds, isThere(), load)
    // Where it is being read again already, nobody waits for this answer.
    return change === changes || reading !== readings ? result : read(load)
  }
}
