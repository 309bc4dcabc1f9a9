import { reactive, watch } from 'vue'
import { circleCount, myListCount } from '@/api/star'
import { hasDraft } from '@/composables/draftKeys'
import { storageKey } from '@/config'
import { useUserStore } from '@/store/modules/user'

export interface MyCounts {
  myListCount?: number
  circleCount?: number
  draftCount: number
}

/** What isn't known yet is no number; a guest has nothing. */
function begin(userId: string): MyCounts {
  const count = userId ? undefined : 0
  return { myListCount: count, circleCount: count, draftCount: 0 }
}

/** What the user has collected, joined and begun to write. */
export function useMyCounts() {
  const user = useUserStore()
  const counts = reactive(begin(user.userId))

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
    (userId) => {
      Object.assign(counts, begin(userId))
      void getCount()
    },
  )
  return { counts, getCount }
}
