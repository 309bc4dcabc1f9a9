import { watch } from 'vue'
import { appEvents } from '@/appEvents'
import { clearUnread, type UnreadCount } from '@/api/notice'
import { untilShown } from '@/composables/leavePage'
import { usePagedList, type PageRequest } from '@/composables/usePagedList'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'

interface Kind<Row> {
  /** The types of the notices that are marked as read, joined by ",". */
  types: string
  /** The unread count that includes these notices. */
  counter: keyof UnreadCount
  load: (page: PageRequest<Row>) => Promise<Row[]>
  key: keyof Row
  pageSize: number
}

/** A list of the user's notices or fans. As soon as the user sees the list, all notices of these types are marked as read and their badge disappears. */
export function useNoticeList<Row extends object>({ types, counter, load, ...options }: Kind<Row>) {
  const user = useUserStore()

  async function markRead() {
    await clearUnread(types)
    user.mixUnread({ [counter]: 0 })
    appEvents.emit('notices_read')
  }

  const notices = usePagedList<Row>(load, { ...options, isPersonal: true, isSteady: true })
  void notices.refresh()
  const page = usePage()
  // If this request fails, the badge stays until the list is loaded again.
  watch(() => notices.list, async () => notices.pageNo === 1 && (await untilShown(page)) && markRead().catch(() => {}))
  return notices
}
