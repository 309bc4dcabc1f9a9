import { ref } from 'vue'
import { fetchGroupsByCate, type UserGroup } from '@/api/group'
import { usePagedList } from '@/composables/usePagedList'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

export const sorts = ['推荐', '最新']
const { recom, latest } = fetchGroupsByCate.sortEnum

/** Loads the public groups of a category, or of all categories. `sortBy` loads them in another order, given as an index of `sorts`. */
export function useFoundGroups(category: () => string = () => '') {
  const sort = ref(0)
  const groups = usePagedList<UserGroup>(({ pageNo, pageSize }) => fetchGroupsByCate({ id: category(), sort: sort.value ? latest : recom, pageNo, pageSize }), { key: 'id' })

  function sortBy(place: number) {
    sort.value = place
    void groups.restart()
  }

  return { groups, sort, sortBy }
}

export function createGroup(): void {
  useUserStore().loginGuard()
  openPage('chatSub/group/create')
}
