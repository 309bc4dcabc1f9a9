import { appEvents } from '@/appEvents'
import type { DynamicInfo } from '@/api/dynamic'
import { genres } from '@/api/praise'
import { isSet } from '@/api/records'
import { add as collect } from '@/api/star'
import { vibrateShort } from '@/utils/device'
import { useAppEvent } from './useAppEvent'
import { useFollows, type Followable } from './useFollows'
import { useLikes, type Likeable } from './useLikes'
import { useSwitch } from './useSwitch'

/** The fields of a post that its buttons need. */
export type Reactable = Followable & Likeable & Pick<DynamicInfo, 'dynamicId' | 'isStar' | 'starCount'>

export type Reactions = ReturnType<typeof useReactions>

/**
 * The buttons with which the user likes or collects a post, or follows its author. A post only changes after the server has confirmed the
 * action.
 */
export function useReactions(posts: () => readonly Reactable[]) {
  useAppEvent('collect_dynamic', ({ id, isStar }) => {
    for (const post of posts()) if (post.dynamicId === id) showStar(post, isStar)
  })

  return {
    likes: useLikes(posts, ({ dynamicId: id }) => ({ id, genre: genres.dynamic })),
    follows: useFollows(posts),
    stars: useSwitch<Reactable>(async (post) => {
      const isStarred = !isSet(post.isStar)
      await collect({ id: post.dynamicId, genre: genres.dynamic, type: isStarred ? 0 : 1 })
      appEvents.emit('collect_dynamic', { id: post.dynamicId, isStar: isStarred })
      if (isStarred) vibrateShort()
    }),
  }
}

function showStar(post: Reactable, isStar: boolean) {
  if (isSet(post.isStar) === isStar) return
  post.isStar = isStar ? 1 : 0
  post.starCount = Math.max(0, post.starCount + (isStar ? 1 : -1))
}
