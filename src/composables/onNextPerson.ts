import { watch } from 'vue'
import { useUserStore } from '@/store/modules/user'

/**
 * For what somebody has begun on a page: runs when another person logs in. Whoever comes back from the login, as a guest or
 * because their session had ended, goes on.
 */
export function onNextPerson(forget: () => void): void {
  const user = useUserStore()
  let last = user.userId
  watch(
    () => user.userId,
    (userId) => {
      if (userId && last && userId !== last) forget()
      last = userId || last
    },
    { flush: 'sync' },
  )
}
