import { shallowRef, watch } from 'vue'
import { get, set } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'

const longest = 6

/** What was searched last on this phone, the newest first, each word once. Each search and each person keeps their own. */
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
