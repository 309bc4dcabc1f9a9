import { onScopeDispose } from 'vue'
import { onNextPerson } from '@/composables/onNextPerson'
import type { ChatShare } from '@/composables/useShare'
import { onShow, useAsker, usePage } from '@/platform/page'
import { pages } from '@/platform/pageStack'
import { goback } from '@/utils/navigation'
import { begin, event, state } from './state'

/** Makes a page one on which chats are chosen: it takes the message from its opener, and closes once that has gone out or was refused. */
export function useForwarding(): void {
  const page = usePage()
  const opener = useAsker<'chatSub/relay/index'>()
  let own: ChatShare | undefined
  opener.on('init_msg', (message) => begin((own = message), opener))
  // Another message may have been forwarded above this page.
  onShow(() => own && state.msg !== own && begin(own, opener))

  onNextPerson(() => {
    own = undefined
    begin()
  })

  /** Closes with whatever lies above, also the page of the groups, which has no message of its own. */
  onScopeDispose(event.on('over', (msg) => {
    if (msg === own) goback(pages.length - pages.indexOf(page))
  }))
}
