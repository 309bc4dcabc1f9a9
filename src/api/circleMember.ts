import type { PetitionState, Vest } from './circle'
import { change, post, rows } from './mainAjax'
import { toCount, type Flag, type Paging } from './records'

export { fetchApplyCount, ruleEnum, stateEnum } from './circle'

/** A member of a circle. */
export interface CircleUserRel {
  id: string
  userId: string
  userName: string
  avatarUrl: string
  vest: Vest
  /** When the member joined. */
  createDate: string
}

/** A request to join a circle. */
export interface JoinUserApply {
  userId: string
  userName: string
  avatarUrl: string
  circleId: string
  circleName: string
  status: PetitionState
  createDate: string
}

interface Filter {
  /** The id of the circle. */
  id: string
  /** One role, or several roles joined by ",". */
  vest?: string
  rule?: number
  isBlock?: Flag
  keyword?: string
}

interface Member {
  uid: string
  cid: string
}

const blank = { createDate: '' }

export const fetchMembers = ({ id, vest, rule, isBlock, keyword, pageNo = 1, pageSize = 10 }: Filter & Paging) =>
  rows<CircleUserRel>('/circleUserRel/list', { id, vests: vest, rule, isBlock, keyword, pageNo, pageSize }, blank)
export const fetchMemberCount = async ({ id, vest, rule, isBlock, keyword }: Filter) =>
  toCount(await post('/circleUserRel/count', { id, vests: vest, rule, isBlock, keyword }))
export const removeMember = ({ cid, uid }: Member) => change('/circleAdmin/delUser', { userId: uid, circleId: cid })
export const addAdmin = ({ uid, cid }: Member) => change('/circleAdmin/setUserAdmin', { userId: uid, circleId: cid })
export const removeAdmin = ({ uid, cid }: Member) => change('/circleAdmin/cancelUserAdmin', { userId: uid, circleId: cid })
export const unblockMember = ({ uid, cid }: Member) => change('/circleAdmin/cancelUserBlock', { userId: uid, circleId: cid })

/** Returns the requests to join a circle. Without `circleId`, returns the requests for all circles that the user manages. */
export const fetchApplies = ({ circleId, status, pageNo = 1, pageSize = 10 }: Paging & { circleId?: string; status?: PetitionState } = {}) =>
  rows<JoinUserApply>('/circleAdmin/joinUserApplyList', { status, circleId, pageNo, pageSize }, { ...blank, circleName: '' })
export const agreeApply = ({ uid, cid }: Member) => change('/circleAdmin/allowUserJoin', { userId: uid, circleId: cid })
export const rejectApply = ({ uid, cid, reason }: Member & { reason: string }) =>
  change('/circleAdmin/rejectUserJoin', { userId: uid, circleId: cid, reason })
