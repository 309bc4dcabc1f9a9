import { parsed } from '@/api/records'
import { useOpener, usePage } from '@/platform/page'
import { noteInAddress, type EventsOf } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** The circle, topic or group for which the form for a new post or article was opened. */
type Handed = Pick<EventsOf<'pagesSub/release/trend/trend'>, 'init_circle' | 'init_topic' | 'init_group'>

/**
 * Calls `take` with the circle, topic or group for which the form was opened. Also saves this value in the page's address, so that it isn't
 * lost in a reload. Returns a function that saves a changed value there.
 */
export function useHanded<Name extends keyof Handed>(name: Name, take: (handed: Handed[Name]) => void): (handed: Handed[Name]) => void {
  const page = usePage()
  // The key contains the user's id, because another user may open the same link.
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
