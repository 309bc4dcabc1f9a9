import { onScopeDispose } from 'vue'
import { leavePage } from '@/composables/leavePage'
import { onNextPerson } from '@/composables/onNextPerson'
import { onShow, useAsker, usePage } from '@/platform/page'
import { begin, event, state } from './state'

/**
 * Used by `relay/index` and `relay/group`, the pages on which the user selects the chats for a message. Both close when
 * `event` emits `over` for this message.
 */
export function useForwarding(): void {
  const page = usePage()
  const opener = useAsker<'chatSub/relay/index'>()
  /** The message that this page forwards. `relay/index` receives a new message. `relay/group` continues with the message in `state`. */
  let own = state.value
  opener.on('init_msg', (message) => (own = begin(message, opener)))
  onShow(() => (state.value = own))
  onNextPerson(() => (own = begin()))

  onScopeDispose(event.on('over', (done) => {
    // Closes `relay/index` and `relay/group` together if both are open.
    if (done === own) void leavePage(page, { alsoCloses: ({ isLeaving }) => isLeaving })
  }))
}
