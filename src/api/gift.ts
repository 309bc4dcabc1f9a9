import { loadOnce } from '@/utils/loadOnce'
import { locked } from '@/utils/locked'
import { change, rows } from './mainAjax'
import { withIds, type Paging } from './records'

/** A gift that users buy with cans and give to another user. */
export interface GiftInfo {
  id: string
  name: string
  iconUrl: string
  /** The price in grams of cans. */
  canNumber: number
  /** The URL of the animation that is shown when the gift is given, or empty. */
  svgaUrl: string
}

/** The record of a gift that was given. */
export interface GiftSendLog {
  id: string
  giftName: string
  iconUrl: string
  svgaUrl: string
  createDate: string
  /** The user who gave the gift. */
  userId: string
  userName: string
  avatarUrl: string
  /** The user who received the gift. */
  toUserId: string
  toUserName: string
  toUserAvatarUrl: string
}

/** How often a user has received one gift. */
export interface GiftCount extends Pick<GiftSendLog, 'giftName' | 'iconUrl' | 'svgaUrl'> {
  countNum: number
}

interface OfUser extends Paging {
  id: string
}

export const payTypes = { CASH: 1, POINT: 2 } as const

export const giftList = loadOnce(() => rows<GiftInfo>('/giftInfo/list', { pageNo: 1, pageSize: 999 }))

export const sendToUser = locked(({ userId, giftId }: { userId: string; giftId: string }) =>
  change('/giftSendLog/send', { toUserId: userId, giftId, payType: payTypes.POINT }),
)
export const sendToPet = locked(({ petId, giftId }: { petId: string; giftId: string }) =>
  change('/giftSendLog/petSend', { toPetId: petId, giftId, payType: payTypes.POINT }),
)

const logAt = (path: string) => async ({ id, pageNo = 1, pageSize = 10 }: OfUser) =>
  withIds(await rows<GiftSendLog>(path, { id, pageNo, pageSize }), pageNo)
export const sendLogs = logAt('/giftSendLog/getByUserIdSendList')
export const receiveLogs = logAt('/giftSendLog/getByUserIdReceiveList')
export const receiveCount = ({ id, pageNo = 1, pageSize = 10 }: OfUser) =>
  rows<GiftCount>('/giftSendLog/getByUserIdReceiveCountList', { id, pageNo, pageSize })
