import { shallowRef } from 'vue'
import { useUserStore } from './modules/user'

/** The number of unread chat messages. The chat store is loaded only after the start of the app, so the number is stored here. */
export const unreadMessages = shallowRef(0)

/** Returns the number of unread messages and notices. Unless it is 0, the messages tab shows a dot. */
export function unreadCount(): number {
  return Object.values(useUserStore().unread).reduce((sum, count) => sum + count, unreadMessages.value)
}
