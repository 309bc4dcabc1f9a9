import { onScopeDispose } from 'vue'
import { onNextPerson } from '@/composables/onNextPerson'
import { useOpener, usePage } from '@/platform/page'
import { pages } from '@/platform/pageStack'
import { goback } from '@/utils/navigation'
import { begin, event } from './state'

/** Makes a page one on which chats are chosen: it takes the message from its opener, and closes once that has gone out or was refused. */
export function useForwarding(): void {
  const page = usePage()
  const opener = useOpener<'chatSub/relay/index'>()
  opener.on('init_msg', begin)

  onNextPerson(begin)

  /** With whatever lies above. */
  function end(tell: () => void) {
    const place = pages.indexOf(page)
    if (place < 0) return
    goback(pages.length - place)
    tell()
  }
  onScopeDispose(event.on('relay_success', () => end(() => opener.emit('relay_success'))))
  onScopeDispose(event.on('relay_fail', (error) => end(() => opener.emit('relay_fail', error))))
}
