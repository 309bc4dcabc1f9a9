import { useUserStore } from './modules/user'

/** All that waits to be seen, as the badge of the messages tab shows it. */
export function unreadCount(): number {
  return Object.values(useUserStore().unread).reduce((sum, count) => sum + count, 0)
}
