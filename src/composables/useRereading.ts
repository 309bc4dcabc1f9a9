import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Keeps loaded data up to date. Call `load` through the returned function, which notes what kinds of records `load` requests. If records of
 * these kinds are changed on another page or in another window, `readAgain` is called. If they are changed on the same page, only `noteOwn`
 * is called, because that page updates itself.
 *
 * If something is changed while `load` runs, `load` runs again, because its response may be older than the change. Cached responses are only
 * used while `isThere` returns false, which means that the page shows no data yet.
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
    const [changesBefore, turn] = [changes, (readings += 1)]
    const result = await notingKinds(kinds, isThere(), load)
    // If data was changed while it was loading, it is loaded again, unless a later call of `read` is already doing that.
    return changesBefore === changes || turn !== readings ? result : read(load)
  }
}
