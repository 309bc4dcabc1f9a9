import { createLock, locked } from '@/utils/locked'
import { filled, type Blank } from './filled'
import { noteCall } from './kinds'
import { change, load, post, rows } from './mainAjax'
import { isSet, parsed, toCount, withMention, type Flag, type MediaItem, type Mention, type Paging } from './records'
import type { UserRow } from './user'
import type { VoteInfo } from './vote'

/** Where the review of a post, an article, a comment or an answer stands. */
export const trialEnum = { reject: '0', pass: '1', trial: '2', retrial: '3' } as const

/** Not passed: only the author sees it as it is. */
export const isProtect = (state: string) => isTrial(state) || state === trialEnum.reject

export const isTrial = (state: string) => state === trialEnum.trial || state === trialEnum.retrial

/** A group chat as a post names it. */
export interface LinkedGroup {
  id: string
  name: string
  userCount: number
}

export interface DynamicInfo extends UserRow {
  dynamicId: string
  pendent?: string
  approve: Flag
  charm: number
  /** Grams. */
  canNumber: number
  profiles: string
  isAttention: Flag
  /** The viewer's follow of the author, empty when none. */
  attentionId: string
  petId: string
  /** "2" pictures, "3" a video. */
  type: '2' | '3'
  imageList: MediaItem[]
  videoList: MediaItem[]
  coverImage: string
  /** Height of the video. */
  height: number
  title: string
  /** Content markup. */
  content: string
  /** JSON text of the `Mention` list. */
  at: string
  topicList: { topicId: string; topicName: string }[]
  /** Themes. */
  circleList: { id: string; circleName: string }[]
  circleId: string
  circleName: string
  /** The linked group chat. */
  dyRelGroup?: LinkedGroup
  addr: string
  latitude?: number
  longitude?: number
  createDate: string
  createRegion: string
  /** One of `trialEnum`. */
  isCheck: string
  voteInfo?: VoteInfo
  isPraise: Flag
  praiseCount: number
  commentCount: number
  isStar: Flag
  starCount: number
  shareCount: number
}

/** What every card of a feed shows. */
export interface CardFace extends UserRow {
  coverImage: string
  /** Pixels of the cover. */
  width?: number
  height?: number
  /** Number of pictures. */
  mediaCount?: number
  title: string
  /** Content markup. */
  content: string
  topicNames: string
  addr: string
  praiseCount: number
  isPraise: Flag
  isDelete?: Flag
}

export interface PostCard extends CardFace {
  group: 'dynamic'
  /** 2 pictures, 3 a video. */
  type: 2 | 3
  dynamicId: string
}

export interface ArticleCard extends CardFace {
  group: 'article'
  type?: undefined
  articleId: string
}

export type FeedCard = PostCard | ArticleCard

export interface PostRow extends DynamicInfo {
  mention: Mention[]
}

type ReadByPlayer = 'dynamicId' | 'userId' | 'userName' | 'avatarUrl' | 'profiles' | 'content' | 'at' | 'coverImage' | 'voteInfo'
type CountedByPlayer = 'isAttention' | 'isPraise' | 'praiseCount' | 'commentCount' | 'isStar' | 'starCount'

/** A video as the player reads it. */
export interface VideoRow extends Pick<DynamicInfo, ReadByPlayer | CountedByPlayer> {
  mediaUrl: string
}

export interface PostDraft {
  petId?: string
  content: string
  addr?: string
  /** Empty where no place was chosen, null where one was taken back. */
  longitude?: number | '' | null
  latitude?: number | '' | null
  images?: MediaItem[]
  videos?: MediaItem[]
  /** Topic ids. */
  topic?: string[]
  mention?: Mention[]
  /** The linked group chat. */
  groupId?: string
  /** Where the post has no poll, only its `operationType`. */
  voteInfo?: Partial<VoteInfo>
}

interface NewPost extends PostDraft {
  /** Theme ids. */
  circles?: string[]
  circleId?: string
  moduleId?: string
}

type SavedDraft = Pick<NewPost, 'content' | 'addr' | 'longitude' | 'latitude' | 'images' | 'videos' | 'circles'>

/** A server may keep no more than the address. */
type DraftedMedia = Pick<MediaItem, 'mediaUrl'> & Partial<MediaItem> & { type: '1' | '2' }

/** The one draft that the server keeps for a user. */
export interface DynamicDraft {
  dynamicId: string
  content: string
  addr: string
  longitude?: number
  latitude?: number
  /** Of the type "1" pictures, of "2" a video. */
  dynamicMedia: DraftedMedia[]
  /** The chosen themes. */
  topicInfo: { id: string; circleName: string }[]
}

export interface ActivityInfo extends UserRow {
  activityId: string
  title: string
  content: string
  coverImage: string
  topicInfos: { topicName: string }[]
  topicNames: string
  createDate: string
  addr: string
  commentCount: number
  isJoin: Flag
  /** The organiser. */
  user?: { userId: string; userName: string }
  isPraise: Flag
  praiseCount: number
}

interface CardOrder {
  type?: string
  sort?: string
  order?: string
}

interface Nearby {
  longitude?: number
  latitude?: number
}

interface OfUser extends Paging {
  userId: string
}

/** Asks for more of the same topics, without the post that is being read. */
interface Related extends Paging {
  /** Topic ids. */
  topicList: string[]
  dynamicId?: string
}

/** The height of a card is reckoned from its texts, and likes add to its count. */
export const blankCard: Blank<PostCard> = { type: Number, title: '', content: '', praiseCount: 0 }
const blankVideo: Blank<VideoRow> = { avatarUrl: '', content: '', voteInfo: { options: [{ content: '' }] }, praiseCount: 0, commentCount: 0, starCount: 0 }
export const blankPost: Blank<DynamicInfo> = { ...blankVideo, shareCount: 0, imageList: [], videoList: [], topicList: [], circleList: [] }

// Lists

/** A card that can't be read is left out, so only an empty page means the end. */
export const cardList = async ({ time, userId, pageNo = 1, pageSize = 10 }: Paging & { time?: string; userId?: string } = {}) => {
  const texts = await rows<string>('/dynamicInfo/cardList', { time, pageNo, pageSize, userId }, String)
  return texts.map((text) => filled(parsed<FeedCard>(text), blankCard)).filter((card) => card !== undefined)
}
export const relatedList = ({ topicList, dynamicId, pageNo = 1, pageSize = 10 }: Related) =>
  rows<PostCard>('/dynamicInfo/relatedList', { topicList, pageNo, pageSize, dynamicId }, blankCard).then(asPosts)
export const relatedVideos = ({ topicList, dynamicId, pageNo = 1, pageSize = 10 }: Related) =>
  rows<VideoRow>('/dynamicInfo/relatedVideo', { topicList, pageNo, pageSize, dynamicId }, blankVideo)
export const userVideos = ({ userId, dynamicId, pageNo = 1, pageSize = 10 }: OfUser & { dynamicId?: string }) =>
  rows<VideoRow>('/dynamicInfo/byUserRelatedVideo', { userId, pageNo, pageSize, dynamicId }, blankVideo)
export const getByTopicId = ({ topicId, sort, pageNo = 1 }: { topicId: string; sort?: string; pageNo?: number }) =>
  rows<DynamicInfo>('/dynamicInfo/getByTopicId', { pageNo, topicId, sort }, blankPost).then(withMentions)
export const getByUserId = ({ userId, type, pageNo = 1, pageSize = 10 }: OfUser & { type?: string }) =>
  rows<DynamicInfo>('/dynamicInfo/getByUserId', { userId, type, pageNo, pageSize }, blankPost).then(withMentions)
/** The posts that a user liked. */
export const getPraiseByUserId = ({ userId, pageNo = 1, pageSize = 10 }: OfUser) => {
  // Each new like changes this list, too.
  noteCall('/praiseLog')
  return rows<DynamicInfo>('/dynamicInfo/getPraiseByUserId', { userId, pageNo, pageSize }, blankPost).then(withMentions)
}
export const getPraiseByUserIdCount = ({ userId }: { userId: string }) =>
  post('/dynamicInfo/getPraiseByUserIdCount', { userId }).then(toCount)
/** Posts of the users whom the viewer follows. */
export const attentionList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<DynamicInfo>('/dynamicInfo/attentionList', { pageNo, pageSize }, blankPost).then(withMentions)
export const pushList = ({ type, sort = 'weight', order = 'DESC', pageNo = 1 }: CardOrder & { pageNo?: number }) =>
  post('/dynamicInfo/pushList', { pageNo, type, sort, order })
export const getRealCards = ({ type, order, sort, longitude, latitude, pageNo = 1, pageSize = 10 }: CardOrder & Paging & Nearby) =>
  rows<PostCard>('/dynamicInfo/newCardList', { type, order, sort, longitude, latitude, pageNo, pageSize }, blankCard)
    .then(asPosts)
    .then((cards) => cards.map((card) => ({ ...card, isPraise: isSet(card.isPraise) })))
/** The posts of a group chat. */
export const getListByTopic = ({ id, pageNo = 1, pageSize = 10 }: Paging & { id: string }) =>
  rows<PostCard & { praiseId?: string }>('/dynamicInfo/getByGroupIdList', { id, pageNo, pageSize }, blankCard)
    .then(asPosts)
    .then((cards) => cards.map((card) => ({ ...card, isPraise: Boolean(card.praiseId) })))
export const getBrowseHistory = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<PostCard>('/dynamicViewLog/myList', { pageNo, pageSize }, blankCard).then(asPosts)

// One post

export const getById = (id: string) => post<DynamicInfo>('/dynamicInfo/getByIdInfo', { id }, blankPost)
export const getToChange = (id: string) => load<DynamicInfo>('/dynamicInfo/getByIdInfo', { id }, { mustBeNew: true }, blankPost)
export const remove = locked((id: string) => change('/dynamicInfo/delete', { id }))
export const update = locked(({ mention, groupId, ...changed }: PostDraft & { dynamicId: string }) =>
  change('/dynamicInfo/update', { ...changed, mentionList: mention, userGroupId: groupId }),
)

const publishing = createLock()
/** The reply's `title` is what the writer reads, its `data` names the new post; a server may leave out either. */
export const add = locked(
  ({ mention = [], groupId, ...draft }: NewPost) =>
    change<{ title?: string; data?: { id: string } } | undefined>('/dynamicInfo/add', { ...draft, mentionList: mention, userGroupId: groupId }),
  publishing,
)
export const addDraft = locked((draft: SavedDraft) => post('/dynamicInfo/addDraft', draft), publishing)
export const getDraft = () => post<DynamicDraft | undefined>('/dynamicInfo/getDraft', {}, { dynamicMedia: [], topicInfo: [] })
export const delDraft = (id: string) => post('/dynamicInfo/delDraft', { id })

// Activities

const blankActivity = { coverImage: '', topicInfos: [], praiseCount: 0, commentCount: 0 }

export const getActivitInfo = (activity: { id: string; userId: string }) => post<ActivityInfo>('/activityInfo/getById', activity, blankActivity)
export const getActivitList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ActivityInfo>('/activityInfo/list', { pageNo, pageSize }, blankActivity)
export const getActivitListByUserId = ({ userId, pageNo = 1, pageSize = 10 }: OfUser) =>
  rows<ActivityInfo>('/activityInfo/list/user', { userId, pageNo, pageSize }, blankActivity)
export const joinActivity = (member: { userId: string; activityId: string }) => change('/activityInfo/joinActivity', member)
export const quitActivity = (member: { userId: string; activityId: string }) => change('/activityInfo/quitActivity', member)

function asPosts<Card extends object>(cards: Card[]) {
  return cards.map((card) => ({ ...card, group: 'dynamic' as const }))
}

export function withMentions<Post extends DynamicInfo>(posts: Post[]): (Post & PostRow)[] {
  return posts.map(withMention)
}
