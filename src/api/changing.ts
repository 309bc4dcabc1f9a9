import { appEvents } from '@/appEvents'
import { topPage } from '@/platform/pageStack'
import { noSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'

const underway = new Set<Promise<unknown>>()
/** Waits for the server's answer to all that is being changed at the moment. */
export const untilChanged = () => Promise.allSettled(underway)

/**
 * Does what changes things of one kind, and has the lists and records that show them read again, on other pages and in other
 * windows. After a failure the page that asked reads too: somebody else was faster, or only the answer got lost. `isByHand`: the
 * user has a part in the work, such as paying, so `untilChanged` doesn't wait for it.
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
