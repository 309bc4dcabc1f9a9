import { shallowRef } from 'vue'
import { useUserStore } from './modules/user'

/** The number of unread chat messages. The chat store is loaded only after the start of the app, so the number is stored here. */
export const unreadMessages = shallowRef(0)

/** Returns the number on the badge of the messages tab: unread messages and notices. */
export function unreadCount(): number {
  return Object.values(useUserStore().unread).reduce((sum, count) => sum + count, unreadMessages.value)
}
