import { createLock, locked } from '@/utils/locked'
import { change, post, rows } from './mainAjax'
import type { Flag, Paging } from './records'
import type { UserRow } from './user'

/** A user in a list of followed people, fans or friends. */
export interface Acquaintance extends UserRow {
  pendent: string
  approve: Flag
  sex: number
  fansCount: number
  profiles: string
}

export interface Followed extends Acquaintance {
  /** The id that `unfollow` needs. Empty if the viewer doesn't follow this user. */
  attentionId: string
}

export interface Fan extends Acquaintance {
  /** Set if this person follows the user. */
  followId: string
  /** The id that `unfollow` needs. Empty if the viewer doesn't follow the fan. */
  toFollowId: string
  createDate: string
}

export interface Crony extends Acquaintance {
  /** Set if the request contains the id of a group, and the friend is already a member of this group. */
  groupRelId?: string
}

export interface BlackRecord {
  id: string
  toUserId: string
}

/** The fields that show whether the viewer follows a user. `attentionId` and `toFollowId` are two names for the id that `unfollow` needs. */
interface FollowNames {
  attentionId?: string
  toFollowId?: string
  isAttention?: Flag
}

/** Makes sure that a row has the fields `attentionId` and `isAttention`, which the follow button needs. Servers don't always send both. */
export function withFollow<Row extends FollowNames>(row: Row) {
  const attentionId = row.attentionId || row.toFollowId || ''
  return { ...row, attentionId, isAttention: row.isAttention ?? (attentionId ? 1 : 0) }
}

interface OfUser extends Paging {
  /** The user whose list is loaded. By default, this is the logged-in user. */
  userId?: string
  /** If set, only people whose names contain this text are returned. */
  userName?: string
}

export const isFollow = (userId: string, type = 1) => post<string | undefined>('/attentionInfo/getByUserIdV2', { userId, type }, String)
/** Follows a user (`toType` 1) or a pet (2). Returns the id that `unfollow` needs. */
export const follow = (toUserId: string, toType = 1) => change<string>('/attentionInfo/add', { toUserId, toType }, String)
export const unfollow = (id: string) => change('/attentionInfo/deleteV2', { id })

/** Returns the people that a user follows. */
export const portalList = async ({ userId, userName, toType = 1, pageNo = 1, pageSize = 10 }: OfUser & { toType?: number }) =>
  (await rows<Followed>('/attentionInfo/portalList', { pageNo, pageSize, userName, toType, userId }, { fansCount: 0 })).map(withFollow)
export const fetchUserFans = async ({ userId, userName, pageNo = 1, pageSize = 10 }: OfUser) =>
  (await rows<Fan>('/attentionInfo/getPortalFansListV2', { toUserId: userId, userName, pageNo, pageSize }, { fansCount: 0, createDate: '' })).map(withFollow)
/** Returns the people whom the app suggests for a mention before the user searches for a name. */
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
