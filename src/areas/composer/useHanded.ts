import { parsed } from '@/api/records'
import { useOpener, usePage } from '@/platform/page'
import { noteInAddress, type EventsOf } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** What the work is for, as its opener hands it over. */
type Handed = Pick<EventsOf<'pagesSub/release/trend/trend'>, 'init_circle' | 'init_topic' | 'init_group'>

/**
 * Hears what the opener hands over. It stands in the page's address, since nobody tells it again after a reload, and counts for its
 * writer alone: whoever opens a shared link writes where they like. Gives a function that notes a later choice there.
 */
export function useHanded<Name extends keyof Handed>(name: Name, take: (handed: Handed[Name]) => void): (handed: Handed[Name]) => void {
  const page = usePage()
  const key = name + useUserStore().userId
  const note = (handed: Handed[Name]) => noteInAddress(page, { [key]: JSON.stringify(handed) })
  const noted = parsed<Handed[Name]>(page.query[key])
  if (noted) take(noted)
  useOpener<'pagesSub/release/trend/trend'>().on(name, (handed) => {
    note(handed)
    take(handed)
  })
  return note
}
