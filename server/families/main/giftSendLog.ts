import type { GiftCount, GiftSendLog } from '../../../src/api/gift.ts'
import { page, refuse, refuseUnless, type Family } from '../../family.ts'
import { inCans } from '../../records/cans.ts'
import { give, giftsBy, giftsFor, type GivenGift } from '../../records/gifts.ts'
import { authorOf } from '../../records/users.ts'
import { gifts } from '../../seed/gifts.ts'
import { timeText } from '../../times.ts'

export default {
  send({ input, userId }): void {
    const [toUserId, giftId] = [input.text('toUserId'), input.text('giftId')]
    refuseUnless(input.number('payType') === inCans, '礼物只能用罐头支付')
    refuseUnless(toUserId !== userId, '不能给自己送礼物')
    give(gifts.find(({ id }) => id === giftId) ?? refuse('该礼物已下架'), userId, toUserId)
  },

  // The next two requests contain a user id, but it isn't used: users can only see their own lists.
  getByUserIdSendList: ({ input, userId }): GiftSendLog[] => page(giftsBy(userId).toReversed(), input).map(logOf),
  getByUserIdReceiveList: ({ input, userId }): GiftSendLog[] => page(giftsFor(userId).toReversed(), input).map(logOf),

  /** Counts a user's received gifts for the public gift wall. The most frequent gift comes first. */
  getByUserIdReceiveCountList({ input }): GiftCount[] {
    const counts = new Map<string, GiftCount>()
    for (const { giftName, iconUrl, svgaUrl } of giftsFor(input.text('id'))) {
      counts.set(giftName, { giftName, iconUrl, svgaUrl, countNum: (counts.get(giftName)?.countNum ?? 0) + 1 })
    }
    return page([...counts.values()].sort((one, other) => other.countNum - one.countNum), input)
  },
} satisfies Family

function logOf({ createDate, toUserId, ...gift }: GivenGift): GiftSendLog {
  const [giver, { userName: toUserName, avatarUrl: toUserAvatarUrl }] = [authorOf(gift.userId), authorOf(toUserId)]
  return { ...gift, createDate: timeText(createDate), userName: giver.userName, avatarUrl: giver.avatarUrl, toUserId, toUserName, toUserAvatarUrl }
}
