import { appEvents } from '@/appEvents'
import { follow, unfollow } from '@/api/attention'
import { isSet, type Flag } from '@/api/records'
import { useUserStore } from '@/store/modules/user'
import { locked } from '@/utils/locked'

export interface Followable {
  userId: string
  isAttention: Flag
  attentionId: string
}

/** Follows the author of something, or no longer; gives whether they are followed now. */
export const toggleFollow = locked(async (author: Followable): Promise<boolean> => {
  useUserStore().loginGuard()
  const isFollowed = isSet(author.isAttention)
  if (isFollowed) await unfollow(author.attentionId)
  else author.attentionId = await follow(author.userId)
  author.isAttention = isFollowed ? 0 : 1
  appEvents.emit('follow')
  return !isFollowed
})
