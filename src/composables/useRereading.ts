import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Keeps loaded data up to date. Call `load` through the returned function, which notes the kinds of records that `load` requests. If
 * another page or window changes records of these kinds, `readAgain` is called. After a successful change on this page, only `noteOwn` is
 * called, unless the user has moved to another page by then.
 *
 * While `isThere` returns true, the requests that `load` makes before its first `await` use no cached responses.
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
    // The result may be older than the latest change. So the data is loaded again, unless a later call of `read` is doing this.
    return changesBefore === changes || turn !== readings ? result : read(load)
  }
}
