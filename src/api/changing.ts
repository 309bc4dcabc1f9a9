import { appEvents } from '@/appEvents'
import { topPage } from '@/platform/pageStack'
import { noSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'

const underway = new Set<Promise<unknown>>()
/** Waits until the server has answered all changes in progress. */
export const untilChanged = () => Promise.allSettled(underway)

/**
 * Runs `work`, which changes records of one kind. Then other pages and other windows reload their lists and records of this kind.
 * After a failure the calling page reloads too: another user may have been faster, or only the response was lost. `isByHand` is for
 * work that waits for the user, such as paying; `untilChanged` doesn't wait for it.
 */
export async function changing<Result>(kind: string, work: () => Promise<Result>, { isByHand = false } = {}): Promise<Result> {
  const asking = topPage()
  const tell = (by?: string) => appEvents.emit('changed', { kind, by })
  const change = work()
  if (!isByHand) underway.add(change)
  try {
    const result = await change
    tell(asking?.id)
    return result
  } catch (error) {
    if (!isRefusal(error, noSession)) tell()
    throw error
  } finally {
    underway.delete(change)
  }
}
