import { shallowReactive, shallowRef, watch } from 'vue'
import { appEvents } from '@/appEvents'
import { follow, isFollow, unfollow } from '@/api/attention'
import { isSet, type Flag } from '@/api/records'
import { useUserStore } from '@/store/modules/user'
import { useAppEvent } from './useAppEvent'
import { useSwitch } from './useSwitch'

export interface Followable {
  userId: string
  isAttention: Flag
  /** The viewer's follow of this person, empty when none. */
  attentionId?: string
}

/** The follow buttons of whom a page shows: they follow every change that is made here or on another page. */
export function useFollows<Person extends Followable>(people: () => readonly Person[]) {
  const user = useUserStore()
  useAppEvent('follow', ({ userId, attentionId }) => {
    for (const person of people()) {
      if (person.userId === userId) Object.assign(person, { attentionId, isAttention: attentionId ? 1 : 0 })
    }
  })

  return useSwitch<Person>(async ({ userId, isAttention, attentionId }) => {
    const isFollowed = isSet(isAttention)
    let newId = ''
    if (isFollowed) await unfollow(attentionId || ((await isFollow(userId)) ?? ''))
    else newId = await follow(userId)
    appEvents.emit('follow', { userId, attentionId: newId })
    user.mixUser({ attentionCount: (user.userInfo.attentionCount ?? 0) + (isFollowed ? -1 : 1) })
  })
}

/**
 * One person whose record doesn't say whether the viewer follows them: the server is asked, and until it has told there is
 * nobody, and so no button. Nobody follows themselves.
 */
export function useFollowed(userId: () => string | undefined) {
  const user = useUserStore()
  const person = shallowRef<Followable>()
  watch(
    [userId, () => user.userId],
    async ([id, viewerId], _before, onChange) => {
      let isCurrent = true
      onChange(() => (isCurrent = false))
      person.value = undefined
      if (!id || id === viewerId) return
      // Following somebody a second time changes nothing, so an unknown state does no harm.
      const attentionId = viewerId ? await isFollow(id).catch(() => '') : ''
      if (isCurrent) person.value = shallowReactive<Followable>({ userId: id, attentionId, isAttention: attentionId ? 1 : 0 })
    },
    { immediate: true },
  )
  return { person, follows: useFollows(() => (person.value ? [person.value] : [])) }
}
