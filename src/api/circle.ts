import { locked } from '@/utils/locked'
import { blankArticle, type ArticleInfo } from './article'
import { blankPost, withMentions, type DynamicInfo, type PostRow } from './dynamic'
import { change, post, rows } from './mainAjax'
import { isSet, toCount, type Flag, type Link, type Paging } from './records'

/** A circle as shown in lists. */
export interface CircleRow {
  id: string
  circleName: string
  coverImage: string
  brief: string
  joinCount: number
  /** Some of the members. */
  userList: { avatarUrl: string }[]
}

/** A circle with all details, including whether the viewer is a member. */
export interface CircleInfo extends CircleRow {
  bgImage: string
  /** The circle's own word for its members, such as "同学", or empty. */
  nickName: string
  /** The number of posts and articles in the circle. */
  citeCount: number
  isJoin: boolean
  /** True if a manager must approve new members. */
  isJoinAuth: boolean
  /** The users who may post in the circle: "1" only members, "2" everybody. */
  noteRule: PostRule
  /** The id and the name of the circle's owner. */
  userId: string
  userName: string
  createDate: string
}

export interface SentCircle extends Omit<CircleInfo, 'isJoin' | 'isJoinAuth'> {
  isJoin: Flag
  isJoinAuth: Flag
}

/** A circle that a user has joined. */
export interface JoinedCircle extends Pick<CircleInfo, 'circleName' | 'coverImage' | 'joinCount' | 'userList' | 'userId'> {
  circleId: string
}

/** A circle that can be chosen as the theme of a post, with the number of its posts and articles. */
export interface CircleName {
  id: string
  circleName: string
  citeCount: number
}

/** The viewer's role and rights in a circle. */
export interface CircleRole {
  vest: Vest
  /** The viewer's rights as a bit mask. `ruleEnum` lists the bits. */
  rule: number
  isBlock: boolean
}

/** A section of a circle. */
export interface CircleModule {
  id: string
  moduleName: string
  sortNo: number
}

export interface CircleNotice extends Partial<Link> {
  id: string
  /** 1 a notice, 2 an announcement. */
  noticeType: number
  noticeTitle: string
}

export const vestEnum = { master: '圈主', admin: '管理员', civilian: '成员' } as const
export type Vest = (typeof vestEnum)[keyof typeof vestEnum]
export const ruleEnum = { addMember: 1, editInfo: 2, delMember: 4, addPost: 8, ban: 16, topPost: 32, delPost: 64 } as const
/** The state of a request to join. */
export const stateEnum = { pending: 0, pass: 1, reject: 2 } as const
export type PetitionState = (typeof stateEnum)[keyof typeof stateEnum]
/** How new members pay to join a circle. The app only uses `free`. */
export const modeEnum = { free: 1, coin: 2, pay: 3 } as const
/** The users who may post in a circle: only members (`private`) or everybody (`public`). */
export const postEnum = { private: '1', public: '2' } as const
export type PostRule = (typeof postEnum)[keyof typeof postEnum]

/** The sort orders of a circle's feed. The page of a circle uses `hot` and `latest`, the page of a theme `hotTheme` and `latestTheme`. */
export const sortEnum = { hot: '', latest: 't1.create_date', hotTheme: 2, latestTheme: 1 } as const
type FeedSort = (typeof sortEnum)[keyof typeof sortEnum]

interface OfCircle extends Paging {
  id: string
}

interface FeedQuery extends OfCircle {
  /** The id of a section, empty for all sections. */
  moduleId?: string
  sort?: FeedSort
  order?: string
}

/** A post in the feed of a circle. `isTop` is set if the post is pinned in this circle. */
export type SentCirclePost = DynamicInfo & { isTop: Flag }
export type CirclePost = SentCirclePost & PostRow

const blankRow = { circleName: '', joinCount: 0, userList: [] }

export const getList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<CircleRow>('/circleInfo/list', { pageNo, pageSize }, blankRow)
/** Returns the circles that a user has joined. Here `id` is the user's id. */
export const getJoinList = ({ id, pageNo = 1, pageSize = 10 }: OfCircle) =>
  rows<JoinedCircle>('/circleInfo/userJoinList', { id, pageNo, pageSize }, blankRow)
export const listAll = () => rows<CircleName>('/circleInfo/listAll', {}, { citeCount: 0 })
export const topHotList = () => rows<CircleRow>('/circleInfo/topHotList', {}, blankRow)

export async function getCircleInfo(id: string): Promise<CircleInfo | undefined> {
  const circle = await post<SentCircle | undefined>('/circleInfo/detail', { id }, { ...blankRow, citeCount: 0 })
  return circle && { ...circle, isJoin: isSet(circle.isJoin), isJoinAuth: isSet(circle.isJoinAuth) }
}
export async function fetchMyRole(id: string): Promise<CircleRole | undefined> {
  const role = await post<(Omit<CircleRole, 'isBlock'> & { isBlock: Flag }) | undefined>('/circleUserRel/myUserRole', { id })
  return role && { ...role, isBlock: isSet(role.isBlock) }
}

export const addCircle = locked(({ circleName, coverImage, brief }: { circleName: string; coverImage: string; brief: string }) =>
  change('/circleInfo/add', { circleName, coverImage, brief }),
)
/**
 * Joins a circle. If a manager must approve new members, sends a request to join instead. This fails with `retCode` "300001" if the user's
 * earlier request is still pending.
 */
export const join = locked((id: string) => change('/circleInfo/join', { id }))
export const quit = locked((id: string) => change('/circleInfo/cancelJoin', { id }))

export const getDynamics = ({ id, moduleId, pageNo = 1, pageSize = 10, sort, order }: FeedQuery): Promise<CirclePost[]> =>
  rows<SentCirclePost>('/dynamicInfo/getByCircleIdList', { id, moduleId, pageNo, pageSize, sort, order }, blankPost).then(withMentions)
export const getArticles = ({ id, moduleId, pageNo = 1, pageSize = 10, sort, order }: FeedQuery) =>
  rows<ArticleInfo>('/articleInfo/getByCircleIdList', { id, moduleId, pageNo, pageSize, sort, order }, blankArticle)
export const getNotice = ({ id, pageNo = 1, pageSize = 1 }: OfCircle) =>
  rows<CircleNotice>('/circleNotice/getByCircleIdList', { id, pageNo, pageSize })
/** Returns the sections in the order in which they are shown. */
export const getModules = ({ id, pageNo = 1, pageSize = 999 }: OfCircle) =>
  rows<CircleModule>('/circleModule/byCircleList', { id, pageNo, pageSize })

interface OfItem {
  /** The id of a post or an article. */
  bizId: string
  circleId: string
}
/** Hides a post or an article inside a circle. */
export const rejectDraft = locked(({ bizId, circleId, message }: OfItem & { message: string }) => change('/circleAdmin/reject', { bizId, circleId, message }))
/** Pins a post or an article in the circle (1) or unpins it (0). */
export const topDraft = locked(({ bizId, circleId, status }: OfItem & { status: 0 | 1 }) => change('/circleAdmin/uoTop', { bizId, circleId, status }))

export const updateJoinType = ({ cid, auth, mode, cost }: { cid: string; auth: boolean; mode: number; cost?: number }) =>
  change('/circleAdmin/updateJoinType', { circleId: cid, isJoinAuth: auth ? 1 : 0, joinMode: mode, joinCost: cost })
export const setPostType = ({ cid, type }: { cid: string; type: PostRule }) => change('/circleAdmin/upNoteRule', { circleId: cid, state: type })
export const fetchPostType = (id: string) => post<PostRule>('/circleInfo/getNoteRule', { id }, String)
/** Counts the requests to join a circle. Without `circleId`, counts the requests for all circles that the user manages. */
export const fetchApplyCount = async ({ circleId, status }: { circleId?: string; status?: PetitionState } = {}) =>
  toCount(await post('/circleAdmin/joinUserApplyCount', { status, circleId }))
