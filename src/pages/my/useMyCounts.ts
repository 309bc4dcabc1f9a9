import { computed, reactive, ref, watch } from 'vue'
import { circleCount, myListCount } from '@/api/star'
import { hasDraft } from '@/composables/draftKeys'
import { useRecord } from '@/composables/useRecord'
import { storageKey } from '@/config'
import { useUserStore } from '@/store/modules/user'

export interface MyCounts {
  myListCount?: number
  circleCount?: number
  draftCount: number
}

/** Counts the user's collected items and joined circles. `draftCount` is 1 if this phone has a draft from the post editor, otherwise 0. */
export function useMyCounts() {
  const user = useUserStore()
  /** Loads a count with the function `ask`. The count is undefined until it is loaded, and 0 for guests. */
  function useCount(ask: typeof myListCount) {
    const record = useRecord(async () => (user.userId ? ask(user) : 0))
    return { record, count: computed(() => (user.userId ? record.value : 0)) }
  }
  const [collected, joined] = [useCount(myListCount), useCount(circleCount)]

  const draftCount = ref(0)
  const countDrafts = () => (draftCount.value = Number(Boolean(user.userId) && hasDraft(storageKey.postDraft + user.userId)))
  watch(() => user.userId, countDrafts)

  async function getCount() {
    countDrafts()
    const answered = [collected, joined].filter(({ record }) => record.value !== undefined || record.hasFailed)
    await Promise.all(answered.map(({ record }) => record.load()))
  }

  return { counts: reactive({ myListCount: collected.count, circleCount: joined.count, draftCount }), getCount }
}
