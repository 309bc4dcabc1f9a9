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
  /** The id of the follow record, which `unfollow` needs. If it is missing, the app requests it from the server. */
  attentionId?: string
}

/** The follow buttons of the people on a page. Changes on other pages update these buttons. */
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
 * The follow button for a person whose record doesn't contain `isAttention`. `person` is undefined until the app has checked whether the
 * viewer follows them. It stays undefined if the viewer is this person.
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
      // If this request fails, the button offers to follow, even if the user already follows this person. The server ignores a second follow.
      const attentionId = viewerId ? await isFollow(id).catch(() => '') : ''
      if (isCurrent) person.value = shallowReactive<Followable>({ userId: id, attentionId, isAttention: attentionId ? 1 : 0 })
    },
    { immediate: true },
  )
  return { person, follows: useFollows(() => (person.value ? [person.value] : [])) }
}
