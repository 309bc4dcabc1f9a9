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
 * Loads a group and the user's rights in the group. All pages share one object for each group, so a change on one page also appears on the
 * others.
 */
export function useGroup(id = usePage().query.id ?? '', { forForm = false } = {}) {
  const user = useUserStore()
  const store = useChatStore()
  const chat = { id, type: ConversationType.Group }
  const record = useRecord(() => groupDB.refresh(id), { forForm })
  // Shows the known version of the group until the new one is loaded. A form doesn't do this, because saving an old version would undo the
  // changes of other managers.
  if (!forForm) record.value = groupDB.known(id)
  const group = computed(() => record.value)
  const rights = computed(() => rightsIn(group.value, user.userId))
  const me = computed<UserRow>(() => ({ userId: user.userId, userName: user.userInfo.userName ?? '', avatarUrl: user.userInfo.avatarUrl ?? '' }))

  /** Sends a message about an event to the group's chat. The event has already happened, so an error here is only logged. */
  function tell(...parts: Parameters<typeof informOf>) {
    try {
      store.sendMessage(chat, informOf(...parts))
    } catch (error) {
      console.error('The group was not told', error)
    }
  }

  return { id, chat, record, group, rights, me, tell }
}
