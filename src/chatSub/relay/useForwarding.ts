import { onScopeDispose } from 'vue'
import { leavePage } from '@/composables/leavePage'
import { onNextPerson } from '@/composables/onNextPerson'
import { onShow, useAsker, usePage } from '@/platform/page'
import { begin, event, state } from './state'

/**
 * For the pages on which the user selects chats for a message. The page gets the message from its opener, and closes when the message was
 * sent or has failed.
 */
export function useForwarding(): void {
  const page = usePage()
  const opener = useAsker<'chatSub/relay/index'>()
  /** The list of groups gets no message from its opener. It uses the message of the page below, which is in `state`. */
  let own = state.value
  opener.on('init_msg', (message) => (own = begin(message, opener)))
  onShow(() => (state.value = own))
  onNextPerson(() => (own = begin()))

  onScopeDispose(event.on('over', (done) => {
    // If both pages for this message are open, they close together.
    if (done === own) void leavePage(page, { alsoCloses: ({ isLeaving }) => isLeaving })
  }))
}
