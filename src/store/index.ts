import { shallowRef } from 'vue'
import { useUserStore } from './modules/user'

/**
 * The number of unread chat messages. It is stored here and not in the chat store, because the chat store is only loaded after the start of
 * the app.
 */
export const unreadMessages = shallowRef(0)

/** Returns the number on the badge of the messages tab: unread messages and notices. */
export function unreadCount(): number {
  return Object.values(useUserStore().unread).reduce((sum, count) => sum + count, unreadMessages.value)
}
