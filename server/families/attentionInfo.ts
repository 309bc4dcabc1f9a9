import type { Acquaintance, Crony, Fan, Followed } from '../../src/api/attention.ts'
import type { SuggestedUser } from '../../src/api/user.ts'
import { page, refuse, refuseUnless, type Family } from '../family.ts'
import { fansOf, followedBy, followOf, follows } from '../follows.ts'
import { notify } from '../notices.ts'
import { newId } from '../records.ts'
import { now, timeText } from '../times.ts'
import { userOf, users, type User } from '../users.ts'

const day = 24 * 3600

export default {
  getByUserIdV2: ({ input, visitorId }) => followOf(visitorId, input.text('userId'), input.number('type', 1))?.id ?? '',

  add({ input, userId }) {
    const toId = input.text('toUserId')
    const toType = input.number('toType', input.number('type', 1))
    refuseUnless(toId !== userId, '不能关注自己')
    const known = followOf(userId, toId, toType)
    if (known) return known.id
    if (toType === 1) notify({ userId, toUserId: userOf(toId).userId, type: 8, businessType: 6, businessId: userId, content: '关注了你' })
    return follows.put({ id: newId(), userId, toId, toType, createDate: now() }).id
  },

  deleteV2({ input, userId }) {
    const follow = follows.get(input.text('id'))
    if (follow?.userId === userId) follows.remove(follow.id)
  },

  portalList({ input, visitorId }) {
    const followed = followedBy(input.text('userId') || visitorId).filter(isNamed(input.text('userName')))
    return page(followed, input).map((user): Followed => ({ ...acquaintance(user), attentionId: followOf(visitorId, user.userId)?.id ?? '' }))
  },

  getPortalFansListV2({ input, visitorId }) {
    const toId = input.text('toUserId') || (visitorId ?? refuse('请先登录'))
    const fans = fansOf(toId).filter(isNamed(input.text('userName')))
    return page(fans, input).map((user): Fan => {
      const follow = followOf(user.userId, toId)
      return {
        ...acquaintance(user),
        followId: follow?.id ?? '',
        toFollowId: followOf(visitorId, user.userId)?.id ?? '',
        createDate: timeText(follow?.createDate),
      }
    })
  },

  /** Whom the user follows comes first, then the fans. */
  atUserList: ({ input, userId }) => page([...new Set([...followedBy(userId), ...fansOf(userId)])], input).map(acquaintance),

  friendList({ input, userId }) {
    const friends = followedBy(userId).filter((user) => followOf(user.userId, userId)).filter(isNamed(input.text('keyword')))
    return page(friends, input).map((user): Crony => acquaintance(user))
  },

  /** Whoever was followed a moment ago stays, so that the next page neither skips nor repeats anybody. */
  suggestedUserList({ input, visitorId }) {
    const isNew = (user: User) => (followOf(visitorId, user.userId)?.createDate ?? now()) > now() - day
    const others = users.all().filter((user) => user.userId !== visitorId && isNew(user)).map(acquaintance)
    return page(others.sort((one, other) => other.fansCount - one.fansCount), input).map((user): SuggestedUser => {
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
