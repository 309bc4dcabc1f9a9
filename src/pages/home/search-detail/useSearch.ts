import { computed, shallowReactive, shallowRef } from 'vue'
import type { PostCard } from '@/api/dynamic'
import { search, TYPES } from '@/api/search'
import { usePagedList } from '@/composables/usePagedList'

interface Question {
  keyword: string
  /** With this page the server has told everything. */
  lastPage: number
  /** People, topics or other things were found, which this list doesn't show. */
  hasOthers: boolean
}

/** The posts that hold a keyword. The first answer covers everything that the app knows, the later ones posts alone. */
export function useSearch() {
  const question = shallowRef<Question>()

  const found = usePagedList<PostCard>(
    async ({ pageNo, pageSize }) => {
      const asked = question.value
      if (!asked || pageNo > asked.lastPage) return []
      const result = await search({ key: asked.keyword, type: pageNo > 1 ? TYPES.DYNAMIC : undefined, pageNo, pageSize })
      const { dynamicList = [], ...others } = result
      const otherCount = Object.values(others).flat().length
      asked.lastPage = dynamicList.length + otherCount < pageSize ? pageNo : Infinity
      asked.hasOthers ||= otherCount > 0
      return dynamicList.map((post) => ({ ...post, group: 'dynamic' }))
    },
    { key: 'dynamicId', endsOn: 'empty' },
  )

  function ask(keyword: string) {
    question.value = shallowReactive({ keyword, lastPage: Infinity, hasOthers: false })
    void found.restart()
  }

  function clear() {
    question.value = undefined
  }

  return { keywords: computed(() => question.value?.keyword ?? ''), hasOthers: computed(() => question.value?.hasOthers), found, ask, clear }
}
