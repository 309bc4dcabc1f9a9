import { hasInjectionContext, inject } from 'vue'
import { notingKinds } from '@/api/kinds'
import { pageKey } from '@/platform/page'
import { useAppEvent } from './useAppEvent'

/**
 * Reads again what has changed on another page or in another window. It hears of everything that is changed by `change` and is
 * of a kind that the loader asks about. What the user is called and looks like stands in all records.
 *
 * Gives what the loader runs in.
 */
export function useRereading(readAgain: () => void) {
  const kinds = new Set<string>()
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  useAppEvent('changed', ({ kind, isElsewhere }) => {
    const isSeen = !page || page.isSeen
    if ((isElsewhere || !isSeen) && (kind === 'user' || kinds.has(kind))) readAgain()
  })
  return <Result>(load: () => Result) => notingKinds(kinds, load)
}
