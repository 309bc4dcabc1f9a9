import { watch } from 'vue'
import { useUserStore } from '@/store/modules/user'

/**
 * Calls `forget` when a different user logs in, to discard what the previous user has started on the page. It isn't called when
 * the first user logs in, or when the same user logs in again.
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
