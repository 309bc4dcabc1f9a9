import { hasInjectionContext, inject } from 'vue'
import { concerns, notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Reads again what was changed on another page or in another window: by a call made with `change` that concerns what the loader
 * asks about. Gives what the loader runs in.
 */
export function useRereading(readAgain: (changed: string) => void) {
  const kinds = new Set<string>()
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  useAppEvent('changed', ({ kind, by }) => {
    const isOwn = by && (!page || (page.isSeen && page.id === by))
    if (!isOwn && concerns(kind, kinds)) readAgain(kind)
  })
  return <Result>(load: () => Result) => notingKinds(kinds, load)
}
