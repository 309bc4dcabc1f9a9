import { appEvents } from '@/appEvents'
import { topPage } from '@/platform/pageStack'
import { noSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'

const underway = new Set<Promise<unknown>>()
/** Waits until the changes in progress have succeeded or failed. */
export const untilChanged = () => Promise.allSettled(underway)

/**
 * Runs `work`, which changes records of one kind, such as "circle" or "order". Other pages and windows then reload records of this kind.
 *
 * Set `isByHand` if `work` waits for the user, for example to pay. `untilChanged` doesn't wait for such work.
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
    // The page that started the change reloads, too: the server may have saved the change although the response was lost, or may have refused
    // it because the page shows old data.
    if (!isRefusal(error, noSession)) tell()
    throw error
  } finally {
    underway.delete(change)
  }
}
