import { shallowRef } from 'vue'
import { useUserStore } from './modules/user'

/** The chats come after the start, and count here. */
export const unreadMessages = shallowRef(0)

/** All that waits to be seen, as the badge of the messages tab shows it. */
export function unreadCount(): number {
  return Object.values(useUserStore().unread).reduce((sum, count) => sum + count, unreadMessages.value)
}
