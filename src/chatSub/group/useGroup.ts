import { computed } from 'vue'
import { ConversationType } from '@/api/conversationType'
import type { UserRow } from '@/api/user'
import { useRecord } from '@/composables/useRecord'
import { groupDB } from '@/IM/dataCenter'
import { rightsIn } from '@/IM/Group'
import { informOf } from '@/IM/inform'
import { usePage } from '@/platform/page'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

/**
 * The group that a page is about: the record that all pages share, and what the user may do there. What the phone knows of it
 * stands there at once; a form begins with the group as it is now, or it would put back what others have changed.
 */
export function useGroup(id = usePage().query.id ?? '', { forForm = false } = {}) {
  const user = useUserStore()
  const store = useChatStore()
  const chat = { id, type: ConversationType.Group }
  const record = useRecord(() => groupDB.refresh(id), { forForm })
  if (!forForm) record.value = groupDB.known(id)
  const group = computed(() => record.value)
  const rights = computed(() => rightsIn(group.value, user.userId))
  const me = computed<UserRow>(() => ({ userId: user.userId, userName: user.userInfo.userName ?? '', avatarUrl: user.userInfo.avatarUrl ?? '' }))

  /** Says in the room what has happened. It has, whether it can be said or not. */
  function tell(...parts: Parameters<typeof informOf>) {
    try {
      store.sendMessage(chat, informOf(...parts))
    } catch (error) {
      console.error('The group was not told', error)
    }
  }

  return { id, chat, record, group, rights, me, tell }
}
