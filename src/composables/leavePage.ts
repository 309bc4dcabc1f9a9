import { toast, type NoticeIcon } from '@/platform/notices'
import { pages, replacePage, type OpenPage, type PageMoment, type PageQuery } from '@/platform/pageStack'
import { delay } from '@/utils/delay'
import { goback } from '@/utils/navigation'

export interface Farewell {
  /** Read at once, whatever lies above the page or has taken its place. */
  message?: string
  icon?: NoticeIcon
  /** Milliseconds until the page goes, in which the message can be read. */
  wait?: number
  /** The page that takes its place; without one the app goes back. */
  next?: [route: string, query?: PageQuery]
  /** Which other pages are over with it: the steps that led there, or the room of a group that was left. */
  road?: (page: OpenPage) => boolean
}

/**
 * Ends a page whose work is done, and its road. From now on it takes no taps. What lies under another page goes when it shows
 * again. Gives false where the user has closed the page already: then its road goes all the same, but nothing takes its place.
 */
export async function leavePage(page: OpenPage, { message, icon, wait = message ? 1000 : 0, next, road = () => false }: Farewell = {}): Promise<boolean> {
  if (page.isLeaving) return false
  page.isLeaving = true
  if (message && page.isSeen) toast(message, { icon, duration: Math.max(wait, 1000) })
  else if (message) tellElsewhere(message, icon)
  if (!page.isClosed) await Promise.race([delay(wait), until(page, 'unload')])
  const isThere = await untilShown(page)
  const isOver = (each: OpenPage) => each.id === page.id || road(each)
  if (isThere) close(isOver, next)
  for (const step of pages.filter(isOver)) void untilShown(step).then((isShown) => isShown && close(isOver))
  return isThere
}

/** Closes what is over, from the top down to the first page that isn't. */
function close(isOver: (page: OpenPage) => boolean, next?: Farewell['next']): void {
  const over = pages.slice(pages.findLastIndex((page) => !isOver(page)) + 1)
  // What is done needs no question whether to throw it away.
  for (const { backGuards } of over) backGuards.length = 0
  if (!next || !replacePage(next[0], next[1], over.length)) goback(over.length)
}

/** Says what came of something to who looks at another page by now: over whatever that is, and long enough to be noticed. */
export function tellElsewhere(message: string, icon?: NoticeIcon): void {
  toast(message, { icon, duration: 3000 })
}

/** Waits until the user sees the page; gives false once they have closed it. */
export async function untilShown(page: OpenPage): Promise<boolean> {
  while (!page.isSeen && !page.isClosed) await Promise.race([until(page, 'show'), until(page, 'unload')])
  return !page.isClosed
}

const until = ({ hooks }: OpenPage, moment: PageMoment) => new Promise<void>((resolve) => hooks[moment].add(resolve))
