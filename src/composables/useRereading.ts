import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Reads again what was changed on another page or in another window: by a call made with `change` that concerns what the loader
 * asks about. Gives what the loader runs in. The page itself shows what it has changed: `noteOwn` only hears that it has.
 *
 * Nothing on the page gives way to anything older. An answer that was asked for before a change, also one of this page, is asked for
 * once more. A reply that the phone has kept only counts where nothing `isThere`.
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
