import { ref } from 'vue'
import { fetchMemberCount, fetchMembers, type CircleUserRel } from '@/api/circleMember'
import { usePagedList } from '@/composables/usePagedList'
import { useRecord } from '@/composables/useRecord'
import { dayOf } from '@/utils/dates'

/** Loads the members of a circle and their number. `vest` selects roles (separated by commas), `keyword` searches for names. */
export function useMembers(id: string, vest?: string) {
  const keyword = ref('')
  const query = () => ({ id, vest, keyword: keyword.value.trim() })
  const count = useRecord(() => fetchMemberCount(query()))
  const list = usePagedList<CircleUserRel>(({ pageNo, pageSize }) => fetchMembers({ ...query(), pageNo, pageSize }), { key: 'userId', pageSize: 15 })
  void list.refresh()

  return {
    keyword,
    count,
    list,
    search: () => Promise.all([count.load(), list.restart()]),
    refresh: () => Promise.all([count.load(), list.refresh()]),
  }
}

export type Members = ReturnType<typeof useMembers>

export const joinedOn = ({ createDate }: CircleUserRel) => dayOf(createDate)
