import { reactive, watch } from 'vue'
import { circleCount, myListCount } from '@/api/star'
import { hasDraft } from '@/composables/draftKeys'
import { storageKey } from '@/config'
import { useUserStore } from '@/store/modules/user'

const none = { myListCount: 0, circleCount: 0, draftCount: 0 }
export type MyCounts = typeof none

/** What the user has collected, joined and begun to write. The next user starts at 0. */
export function useMyCounts() {
  const user = useUserStore()
  const counts = reactive({ ...none })

  async function getCount() {
    const { userId } = user
    if (!userId) return
    counts.draftCount = Number(hasDraft(storageKey.postDraft + userId))
    await Promise.allSettled([
      myListCount({ userId }).then((count) => (counts.myListCount = count)),
      circleCount({ userId }).then((count) => (counts.circleCount = count)),
    ])
  }

  watch(
    () => user.userId,
    () => {
      Object.assign(counts, none)
      void getCount()
    },
  )
  return { counts, getCount }
}
