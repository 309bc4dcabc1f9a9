import { computed, shallowReactive, shallowRef } from 'vue'
import type { PostCard } from '@/api/dynamic'
import { search, TYPES } from '@/api/search'
import { usePagedList } from '@/composables/usePagedList'

interface Question {
  keyword: string
  /** The server has nothing more to tell. */
  isAnswered: boolean
  /** People, topics or other things were found, which this list doesn't show. */
  hasOthers: boolean
}

/** The posts that hold a keyword. The first answer covers everything that the app knows, the later ones posts alone. */
export function useSearch() {
  const question = shallowRef<Question>()

  const found = usePagedList<PostCard>(
    async ({ pageNo, pageSize }) => {
      const asked = question.value
      if (!asked || (asked.isAnswered && pageNo > 1)) return []
      const result = await search({ key: asked.keyword, type: pageNo > 1 ? TYPES.DYNAMIC : undefined, pageNo, pageSize })
      const { dynamicList = [], ...others } = result
      const otherCount = Object.values(others).flat().length
      asked.isAnswered = dynamicList.length + otherCount < pageSize
      asked.hasOthers ||= otherCount > 0
      return dynamicList.map((post) => ({ ...post, group: 'dynamic' }))
    },
    { key: 'dynamicId', endsOn: 'empty' },
  )

  function ask(keyword: string) {
    question.value = shallowReactive({ keyword, isAnswered: false, hasOthers: false })
    void found.restart()
  }

  function clear() {
    question.value = undefined
  }

  return { keywords: computed(() => question.value?.keyword ?? ''), hasOthers: computed(() => question.value?.hasOthers), found, ask, clear }
}
