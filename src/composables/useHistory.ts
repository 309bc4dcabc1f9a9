import { shallowRef, watch } from 'vue'
import { get, set } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'

const longest = 6

/** The latest search words, newest first, without duplicates. Each user has separate lists for goods and for other searches. */
export function useHistory(storageKey: 'historyList' | 'good_history') {
  const user = useUserStore()
  const historyList = shallowRef<string[]>([])
  const ownKey = () => storageKey + user.userId
  watch(ownKey, (key) => (historyList.value = get<string[]>(key) ?? []), { immediate: true })

  function keep(words: string[]) {
    historyList.value = words
    void set(ownKey(), words)
  }

  return {
    historyList,
    remember: (word: string) => keep([word, ...historyList.value.filter((each) => each !== word)].slice(0, longest)),
    forget: () => keep([]),
  }
}
