import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Calls `readAgain` when another page or another window has changed data that the loader requests. If the loader's own page has made the
 * change, only calls `noteOwn`, because that page updates itself. Returns a function through which the loader must be called.
 *
 * Old data never replaces newer data: if something is changed while the loader runs, it runs again. Cached responses are only used while
 * `isThere` returns false, which means that the page shows no data yet.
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
    // If data was changed while it was loading, it is loaded again, unless a later call of `read` is already doing that.
    return change === changes || reading !== readings ? result : read(load)
  }
}
