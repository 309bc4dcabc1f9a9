import { computed, shallowReactive, shallowRef } from 'vue'
import type { PostCard } from '@/api/dynamic'
import { search, TYPES } from '@/api/search'
import { usePagedList } from '@/composables/usePagedList'

interface Question {
  keyword: string
  /** The number of the last page of results. `Infinity` until the server returns a page that isn't full. */
  lastPage: number
  /** True if the server has also found people, topics or other things, which the list of posts doesn't show. */
  hasOthers: boolean
}

/**
 * Searches for posts with a keyword. For the first page of results, the server also searches for people, topics and other things.
 */
export function useSearch() {
  const question = shallowRef<Question>()

  const found = usePagedList<PostCard>(
    async ({ pageNo, pageSize }) => {
      const asked = question.value
      if (!asked || pageNo > asked.lastPage) return []
      const result = await search({ key: asked.keyword, type: pageNo > 1 ? TYPES.DYNAMIC : undefined, pageNo, pageSize })
      const { dynamicList = [], ...others } = result
      const otherCount = Object.values(others).flat().length
      // A reload requests all loaded posts as one large page. If the server sends only a part of this page, it isn't the last one.
      asked.lastPage = dynamicList.length + otherCount < Math.min(pageSize, found.pageSize) ? pageNo : Infinity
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
