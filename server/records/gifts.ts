import type { GiftInfo, GiftSendLog } from '../../src/api/gift.ts'
import { gathered } from '../gathered.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'
import { moveCans } from './cans.ts'
import { userOf } from './users.ts'

/** A gift that a user has given, with its name and pictures at that time. */
export interface GivenGift extends Pick<GiftSendLog, 'id' | 'userId' | 'toUserId' | 'giftName' | 'iconUrl' | 'svgaUrl'> {
  /** Unix time in seconds. */
  createDate: number
}

/** Ordered by time, the oldest first. */
const givenGifts = table<GivenGift>('givenGift', ({ id }) => id)

export const giftsBy = gathered(givenGifts, ({ userId }) => userId)
export const giftsFor = gathered(givenGifts, ({ toUserId }) => toUserId)

/** Gives a gift and takes its price from the giver's cans. */
export function give({ name: giftName, iconUrl, svgaUrl, canNumber }: GiftInfo, userId: string, toUserId: string, createDate = now()): void {
  moveCans(userId, -canNumber, `送给${userOf(toUserId).userName}的${giftName}`, createDate)
  givenGifts.put({ id: newId(), userId, toUserId, giftName, iconUrl, svgaUrl, createDate })
}
