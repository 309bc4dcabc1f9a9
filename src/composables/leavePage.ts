import { toast, type NoticeIcon } from '@/platform/notices'
import { pages, replacePage, type OpenPage, type PageMoment, type PageQuery } from '@/platform/pageStack'
import { delay } from '@/utils/delay'
import { goback } from '@/utils/navigation'

export interface Farewell {
  /** A message that is shown at once, even if the user has already moved to another page. */
  message?: string
  icon?: NoticeIcon
  /** Milliseconds until the page closes, so that the user can read a message. */
  wait?: number
  /** The page to open next. By default, the user returns to the previous page. */
  next?: [route: string, query?: PageQuery]
  /** Selects other open pages to close, such as the earlier steps of a form. */
  alsoCloses?: (page: OpenPage) => boolean
}

/**
 * Closes a page whose work is done, and the pages that `alsoCloses` selects. If the user has opened another page on top, waits until the
 * user returns.
 *
 * Returns false if the user closes the page first, or if an earlier call is already closing it. In both cases, `next` isn't opened.
 */
export async function leavePage(page: OpenPage, { message, icon, wait = message ? 1000 : 0, next, alsoCloses = () => false }: Farewell = {}): Promise<boolean> {
  if (page.isLeaving) return false
  page.isLeaving = true
  if (message && page.isSeen) toast(message, { icon, duration: Math.max(wait, 1000) })
  else if (message) tellElsewhere(message, icon)
  if (!page.isClosed) await Promise.race([delay(wait), until(page, 'unload')])
  const isThere = await untilShown(page)
  const isOver = (each: OpenPage) => each.id === page.id || alsoCloses(each)
  if (isThere) close(isOver, next)
  for (const step of pages.filter(isOver)) void untilShown(step).then((isShown) => isShown && close(isOver))
  return isThere
}

/** Closes pages from the top down, and stops at the first page for which `isOver` returns false. */
function close(isOver: (page: OpenPage) => boolean, next?: Farewell['next']): void {
  const over = pages.slice(pages.findLastIndex((page) => !isOver(page)) + 1)
  // The work is already saved or discarded, so the pages must not ask about unsaved changes.
  for (const { backGuards } of over) backGuards.length = 0
  if (!next || !replacePage(next[0], next[1], over.length)) goback(over.length)
}

/** Shows the result of an action to a user who has already moved to another page. */
export function tellElsewhere(message: string, icon?: NoticeIcon): void {
  toast(message, { icon, duration: 3000 })
}

/** Waits until the user sees the page. Returns false if the user closes the page before that. */
export async function untilShown(page: OpenPage): Promise<boolean> {
  while (!page.isSeen && !page.isClosed) await Promise.race([until(page, 'show'), until(page, 'unload')])
  return !page.isClosed
}

const until = ({ hooks }: OpenPage, moment: PageMoment) => new Promise<void>((resolve) => hooks[moment].add(resolve))
