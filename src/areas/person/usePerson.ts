import { computed, watch } from 'vue'
import { getPortalUserInfo, getUserVisitor } from '@/api/user'
import { useAppEvent } from '@/composables/useAppEvent'
import { useFollowed } from '@/composables/useFollows'
import { useRecord } from '@/composables/useRecord'
import { userDB } from '@/IM/dataCenter'
import { origin2Ins } from '@/IM/User'
import { onPullDownRefresh, usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'

/** What both pages about a person know: who it is, and whether the viewer follows them. */
export function usePerson(id: string) {
  const page = usePage()
  const user = useUserStore()
  const isMine = computed(() => user.userId === id)
  const record = useRecord(async () => {
    // An address without an id names nobody.
    if (!id) return
    return user.isLogin ? getPortalUserInfo(id) : getUserVisitor(id)
  })
  const info = computed(() => record.value)
  /** Nothing more is asked or shown about somebody who isn't there, or whose profile hasn't come: one failure is enough to read. */
  const isThere = computed(() => Boolean(id && (info.value || !(record.isGone || record.hasFailed))))
  onPullDownRefresh(record.load)
  // The chats show the same person.
  watch(info, (person) => person && userDB.set(id, origin2Ins(person)))

  // The server counts the fans anew. Of what happens on other pages the record hears by itself.
  useAppEvent('follow', ({ userId }) => page.isSeen && (userId === id || isMine.value) && record.load())

  const { person: followed, follows } = useFollowed(() => (isThere.value ? id : undefined))
  return { record, info, isThere, isMine, followed, follows }
}
