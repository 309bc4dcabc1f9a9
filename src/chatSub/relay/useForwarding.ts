import { onScopeDispose } from 'vue'
import { leavePage } from '@/composables/leavePage'
import { onNextPerson } from '@/composables/onNextPerson'
import { onShow, useAsker, usePage } from '@/platform/page'
import { begin, event, state } from './state'

/** Makes a page one on which chats are chosen: it takes the message from its opener, and closes once that has gone out or was refused. */
export function useForwarding(): void {
  const page = usePage()
  const opener = useAsker<'chatSub/relay/index'>()
  /** The page of the groups goes on with what the one below it has begun. */
  let own = state.value
  opener.on('init_msg', (message) => (own = begin(message, opener)))
  onShow(() => (state.value = own))
  onNextPerson(() => (own = begin()))

  onScopeDispose(event.on('over', (done) => {
    // Both of its pages go at once.
    if (done === own) void leavePage(page, { alsoCloses: ({ isLeaving }) => isLeaving })
  }))
}
