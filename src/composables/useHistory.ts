import { shallowRef } from 'vue'
import { get, set } from '@/platform/storage'

const longest = 6

/** What was searched last on this phone, the newest first, each word once. Each search keeps its own. */
export function useHistory(storageKey: 'historyList' | 'good_history') {
  const historyList = shallowRef(get<string[]>(storageKey) ?? [])

  function keep(words: string[]) {
    historyList.value = words
    void set(storageKey, words)
  }

  return {
    historyList,
    remember: (word: string) => keep([word, ...historyList.value.filter((each) => each !== word)].slice(0, longest)),
    forget: () => keep([]),
  }
}
