import { createLock, locked } from '@/utils/locked'
import { change, post, rows } from './mainAjax'
import type { Flag, Paging } from './records'
import type { UserRow } from './user'

/** A follow is known by its own id: following gives it, unfollowing takes it. The target is a user (1) or a pet (2). */
export interface Acquaintance extends UserRow {
  pendent: string
  approve: Flag
  sex: number
  fansCount: number
  profiles: string
}

export interface Followed extends Acquaintance {
  /** The viewer's follow of this user, empty when none. */
  attentionId: string
}

export interface Fan extends Acquaintance {
  /** The fan's own follow: of the person whose fans these are. */
  followId: string
  /** The viewer's follow of the fan, empty when none. */
  toFollowId: string
  createDate: string
}

export interface Crony extends Acquaintance {
  /** Set when the friend is already a member of the group that was asked about. */
  groupRelId?: string
}

export interface BlackRecord {
  id: string
  toUserId: string
}

/** How records name the viewer's follow of their user: `toFollowId` where that user may follow back. */
interface FollowNames {
  attentionId?: string
  toFollowId?: string
  isAttention?: Flag
}

/** A record whose button `useFollows` keeps right, whichever name its server has used. */
export function withFollow<Row extends FollowNames>(row: Row) {
  const attentionId = row.attentionId || row.toFollowId || ''
  return { ...row, attentionId, isAttention: row.isAttention ?? (attentionId ? 1 : 0) }
}

interface OfUser extends Paging {
  /** Without one, the logged-in user. */
  userId?: string
  /** Only people whose name holds this. */
  userName?: string
}

export const isFollow = (userId: string, type = 1) => post<string | undefined>('/attentionInfo/getByUserIdV2', { userId, type }, String)
export const follow = (toUserId: string, toType = 1) => change<string>('/attentionInfo/add', { toUserId, toType }, String)
export const unfollow = (id: string) => change('/attentionInfo/deleteV2', { id })

/** Whom a user follows. */
export const portalList = async ({ userId, userName, toType = 1, pageNo = 1, pageSize = 10 }: OfUser & { toType?: number }) =>
  (await rows<Followed>('/attentionInfo/portalList', { pageNo, pageSize, userName, toType, userId }, { fansCount: 0 })).map(withFollow)
export const fetchUserFans = async ({ userId, userName, pageNo = 1, pageSize = 10 }: OfUser) =>
  (await rows<Fan>('/attentionInfo/getPortalFansListV2', { toUserId: userId, userName, pageNo, pageSize }, { fansCount: 0, createDate: '' })).map(withFollow)
/** Whom the viewer may name in a text. */
export const fetchAtUsers = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<Acquaintance>('/attentionInfo/atUserList', { pageNo, pageSize }, { fansCount: 0 })
export const fetchMyCronies = ({ gid, keyword, pageNo = 1, pageSize = 10 }: Paging & { gid?: string; keyword?: string }) =>
  rows<Crony>('/attentionInfo/friendList', { groupId: gid, keyword, pageNo, pageSize }, { fansCount: 0 })
export const recUserDyanList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => post('/attentionInfo/recUserDyanList', { pageNo, pageSize })

export const blocking = createLock()
export const addBlack = locked((toUserId: string) => change('/userBlacklist/add', { toUserId }), blocking)
export const deleteByOne = locked((toUserId: string) => change('/userBlacklist/deleteByOne', { toUserId }), blocking)
export const getBlack = locked((toUserId: string) => post<BlackRecord | undefined>('/userBlacklist/get', { toUserId }), blocking)
export const removeBlack = locked((id: string) => change('/userBlacklist/delete', { id }))
export const blacklist = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<BlackRecord>('/userBlacklist/list', { pageNo, pageSize })
