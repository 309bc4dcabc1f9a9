import { shallowRef } from 'vue'
import { get, set } from '@/platform/storage'

const storageKey = 'historyList'
const longest = 6

/** What was searched last on this phone, the newest first, each word once. */
export function useHistory() {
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
