import { computed, watch } from 'vue'
import { getPortalUserInfo, getUserVisitor } from '@/api/user'
import { useAppEvent } from '@/composables/useAppEvent'
import { useFollowed } from '@/composables/useFollows'
import { useRecord } from '@/composables/useRecord'
import { userDB } from '@/IM/dataCenter'
import { origin2Ins } from '@/IM/User'
import { onPullDownRefresh, usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'

/** The data of a user's page: their profile, and whether the viewer follows them. */
export function usePerson(id: string) {
  const page = usePage()
  const user = useUserStore()
  const isMine = computed(() => user.userId === id)
  const record = useRecord(async () => {
    // Without an id in the address, the page says that the user doesn't exist.
    if (!id) return
    return user.isLogin ? getPortalUserInfo(id) : getUserVisitor(id)
  })
  const info = computed(() => record.value)
  /** False if there is no profile to show, because the user doesn't exist or loading has failed. The page then shows only one error message and loads nothing else. */
  const isThere = computed(() => Boolean(id && (info.value || !(record.isGone || record.hasFailed))))
  onPullDownRefresh(record.load)
  // Updates the name and the avatar that the chats show for this user.
  watch(info, (person) => person && userDB.set(id, origin2Ins(person)))

  // Updates the numbers of fans and followed users after a tap on a follow button of this page.
  useAppEvent('follow', ({ userId }) => page.isSeen && (userId === id || isMine.value) && record.load())

  const { person: followed, follows } = useFollowed(() => (isThere.value ? id : undefined))
  return { record, info, isThere, isMine, followed, follows }
}
