import { toast, type NoticeIcon } from '@/platform/notices'
import { pages, replacePage, type OpenPage, type PageQuery } from '@/platform/pageStack'
import { delay } from '@/utils/delay'
import { goback } from '@/utils/navigation'

export interface Farewell {
  message?: string
  icon?: NoticeIcon
  /** Milliseconds until the page goes, in which the message can be read. */
  wait?: number
  /** The page that takes its place; without one the app goes back. */
  next?: [route: string, query?: PageQuery]
  /** How many pages go: a road of several steps ends with all of them. */
  count?: number
}

/**
 * Ends a page whose work is done. From now on it takes no taps. Where another page lies above, it goes when it shows
 * again; where the user has closed it already, nothing happens.
 */
export async function leavePage(page: OpenPage, { message, icon, wait = message ? 1000 : 0, next, count = 1 }: Farewell = {}): Promise<void> {
  if (page.isLeaving) return
  page.isLeaving = true
  if (message) toast(message, { icon, duration: Math.max(wait, 1000) })
  await delay(wait)
  await untilShown(page)
  // What is done needs no question whether to throw it away.
  for (const { backGuards } of pages.slice(-count)) backGuards.length = 0
  if (!next || !replacePage(next[0], next[1], count)) goback(count)
}

/** Waits until the user sees the page, and for ever where they have closed it. */
export async function untilShown(page: OpenPage): Promise<void> {
  while (!page.isSeen) await new Promise<void>((resolve) => page.hooks.show.add(resolve))
}
