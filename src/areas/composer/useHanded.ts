import { parsed } from '@/api/records'
import { useOpener, usePage } from '@/platform/page'
import { noteInAddress, type EventsOf } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** The circle, topic or group for which the form for a new post or article was opened. */
type Handed = Pick<EventsOf<'pagesSub/release/trend/trend'>, 'init_circle' | 'init_topic' | 'init_group'>

/**
 * Receives the circle, topic or group for which the form was opened, and passes it to `take`. The value is also saved in the page's
 * address, because the previous page doesn't send it again after a reload. The address contains the user's id, too, so that the value isn't
 * used if another user opens the same link. Returns a function that saves a changed value in the address.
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
