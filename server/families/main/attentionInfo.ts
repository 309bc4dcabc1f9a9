import type { Acquaintance, Crony, Fan, Followed } from '../../../src/api/attention.ts'
import type { SuggestedUser } from '../../../src/api/user.ts'
import { page, refuseUnless, type Family } from '../../family.ts'
import { blockOf, refuseBlocked } from '../../records/blocks.ts'
import { fansOf, followedBy, followOf, follows } from '../../records/follows.ts'
import { groups, memberOf } from '../../records/groups.ts'
import { forgetFollow, notifyOnce } from '../../records/notices.ts'
import { userOf, users, type User } from '../../records/users.ts'
import { newId } from '../../tables.ts'
import { now, timeText } from '../../times.ts'

const day = 24 * 3600
/** The number of users that are suggested at once, unless the request contains a `pageSize`. */
const batch = 6

export default {
  getByUserIdV2: ({ input, visitorId }): string => followOf(visitorId, input.text('userId'), input.number('type', 1))?.id ?? '',

  add({ input, userId }): string {
    const toId = input.text('toUserId')
    const toType = input.number('toType', input.number('type', 1))
    refuseUnless(toId !== userId, '不能关注自己')
    const known = followOf(userId, toId, toType)
    if (known) return known.id
    if (toType === 1) {
      refuseBlocked(userId, userOf(toId).userId)
      notifyOnce({ userId, toUserId: toId, type: 8, businessType: 6, businessId: userId, content: '关注了你' })
    }
    return follows.put({ id: newId(), userId, toId, toType, createDate: now() }).id
  },

  deleteV2({ input, userId }): void {
    const follow = follows.get(input.text('id'))
    if (!follow) return
    refuseUnless(follow.userId === userId, '只能取消自己的关注')
    follows.remove(follow.id)
    if (follow.toType === 1) forgetFollow(userId, follow.toId)
  },

  portalList({ input, visitorId }): Followed[] {
    const followed = followedBy(input.text('userId') || visitorId).filter(isNamed(input.text('userName')))
    return page(followed, input).map((user) => ({ ...acquaintance(user), attentionId: followOf(visitorId, user.userId)?.id ?? '' }))
  },

  getPortalFansListV2(call): Fan[] {
    const { input, visitorId } = call
    const toId = input.text('toUserId') || call.userId
    const fans = fansOf(toId).filter(isNamed(input.text('userName')))
    return page(fans, input).map((user) => {
      const follow = followOf(user.userId, toId)
      return {
        ...acquaintance(user),
        followId: follow?.id ?? '',
        toFollowId: followOf(visitorId, user.userId)?.id ?? '',
        createDate: timeText(follow?.createDate),
      }
    })
  },

  /** Returns the users whom this user follows, then this user's followers. */
  atUserList: ({ input, userId }): Acquaintance[] => page([...new Set([...followedBy(userId), ...fansOf(userId)])], input).map(acquaintance),

  /** Returns the user's friends. Friends in the given group have a `groupRelId`, but only if the user is a member, too. */
  friendList({ input, userId }): Crony[] {
    const friends = followedBy(userId).filter((user) => followOf(user.userId, userId)).filter(isNamed(input.text('keyword')))
    const group = groups.get(input.text('groupId'))
    return page(friends, input).map((friend) => ({
      ...acquaintance(friend),
      groupRelId: group?.userIds.includes(userId) && group.userIds.includes(friend.userId) ? memberOf(group, friend.userId).id : undefined,
    }))
  },

  /**
   * Suggests users to follow. Users whom the visitor follows stay in the list for a day. Otherwise, every follow would make the list shorter,
   * and its next page would skip a user.
   */
  suggestedUserList({ input, visitorId }): SuggestedUser[] {
    const isNew = (user: User): boolean => (followOf(visitorId, user.userId)?.createDate ?? now()) > now() - day
    const isBlocked = (user: User): boolean => !!visitorId && !!(blockOf(visitorId, user.userId) ?? blockOf(user.userId, visitorId))
    const others = users.all().filter((user) => user.userId !== visitorId && isNew(user) && !isBlocked(user)).map(acquaintance)
    return page(others.sort((one, other) => other.fansCount - one.fansCount), input, batch).map((user) => {
      const id = followOf(visitorId, user.userId)?.id ?? ''
      return { ...user, desc: user.profiles || `${user.fansCount}位粉丝`, isAttention: id ? '1' : '0', attentionId: id, toFollowId: id }
    })
  },
} satisfies Family

function acquaintance({ userId, userName, avatarUrl, pendent, approve, sex, profiles }: User): Acquaintance {
  return { userId, userName, avatarUrl, pendent, approve, sex, profiles, fansCount: fansOf(userId).length }
}

function isNamed(part: string): (user: User) => boolean {
  return (user) => user.userName.toLowerCase().includes(part.toLowerCase())
}
