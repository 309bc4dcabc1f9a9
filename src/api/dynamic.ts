import { createLock, locked } from '@/utils/locked'
import { filled, type Blank } from './filled'
import { noteCall } from './kinds'
import { change, load, post, rows } from './mainAjax'
import { noticingDeletion } from './noticingDeletion'
import { isSet, parsed, toCount, withMention, type Flag, type MediaItem, type Mention, type Paging } from './records'
import type { UserRow } from './user'
import type { VoteInfo } from './vote'

/** The review states of published content, such as posts and comments. */
export const trialEnum = { reject: '0', pass: '1', trial: '2', retrial: '3' } as const

/** Returns true if an item is under review or was rejected. */
export const isProtect = (state: string) => isTrial(state) || state === trialEnum.reject

export const isTrial = (state: string) => state === trialEnum.trial || state === trialEnum.retrial

/** The group chat that a post links to. */
export interface LinkedGroup {
  id: string
  name: string
  userCount: number
}

/** The complete record of a post. Some feeds use the shorter `PostCard`. */
export interface DynamicInfo extends UserRow {
  dynamicId: string
  pendent?: string
  approve: Flag
  charm: number
  /** The author's cans, in grams. */
  canNumber: number
  profiles: string
  isAttention: Flag
  /** The id that `unfollow` needs. Empty if the viewer doesn't follow the author. */
  attentionId: string
  petId: string
  /** "3" if the post has a video, otherwise "2". */
  type: '2' | '3'
  imageList: MediaItem[]
  videoList: MediaItem[]
  coverImage: string
  /** The height of the video or the first picture when it is scaled to a width of 750 pixels. */
  height: number
  title: string
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  content: string
  /** The list of the mentioned users as JSON text. `withMentions` converts this text to the field `mention`. */
  at: string
  topicList: { topicId: string; topicName: string }[]
  /** The circles that the author has chosen as themes of the post. */
  circleList: { id: string; circleName: string }[]
  circleId: string
  circleName: string
  dyRelGroup?: LinkedGroup
  addr: string
  latitude?: number
  longitude?: number
  createDate: string
  createRegion: string
  /** The review state: "0" rejected, "1" passed, "2" or "3" under review. */
  isCheck: string
  voteInfo?: VoteInfo
  isPraise: Flag
  praiseCount: number
  commentCount: number
  isStar: Flag
  starCount: number
  shareCount: number
}

/** The fields of every card in a feed. */
export interface CardFace extends UserRow {
  coverImage: string
  /** The size of the cover picture, so that the card has the right shape before the picture is loaded. */
  width?: number
  height?: number
  mediaCount?: number
  title: string
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  content: string
  topicNames: string
  addr: string
  praiseCount: number
  isPraise: Flag
  isDelete?: Flag
}

export interface PostCard extends CardFace {
  group: 'dynamic'
  /** 3 if the post has a video, otherwise 2. */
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

/** A video post as the player needs it. */
export interface VideoRow extends Pick<DynamicInfo, ReadByPlayer | CountedByPlayer> {
  mediaUrl: string
}

export interface PostDraft {
  petId?: string
  content: string
  addr?: string
  /** The coordinates of the post's place. Without a place, both are '' or null. */
  longitude?: number | '' | null
  latitude?: number | '' | null
  images?: MediaItem[]
  videos?: MediaItem[]
  /** Topic ids. */
  topic?: string[]
  mention?: Mention[]
  /** The id of the linked group chat. */
  groupId?: string
  /** The poll of an edited post. If the post has no poll, this record contains only `operationType`. */
  voteInfo?: Partial<VoteInfo>
}

interface NewPost extends PostDraft {
  /** Theme ids. */
  circles?: string[]
  circleId?: string
  moduleId?: string
}

type SavedDraft = Pick<NewPost, 'content' | 'addr' | 'longitude' | 'latitude' | 'images' | 'videos' | 'circles'>

/** A picture (`type` "1") or a video ("2") in a draft. Some servers store only the `mediaUrl`. */
type DraftedMedia = Pick<MediaItem, 'mediaUrl'> & Partial<MediaItem> & { type: '1' | '2' }

/** The draft of a post. The server stores at most one for each user. */
export interface DynamicDraft {
  dynamicId: string
  content: string
  addr: string
  longitude?: number
  latitude?: number
  /** The pictures, or one video. */
  dynamicMedia: DraftedMedia[]
  /** The circles that the user has chosen as themes. */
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
  /** The organiser of the activity. */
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

/** A request for posts that are similar to a given post. */
interface Related extends Paging {
  /** The ids of the given post's topics. `dynamicId` is the id of the given post. */
  topicList: string[]
  dynamicId?: string
}

/** Default values for cards. Without the texts, the app couldn't calculate the height of a card. Without `praiseCount`, it couldn't count new likes. */
export const blankCard: Blank<PostCard> = { type: Number, title: '', content: '', praiseCount: 0 }
const blankVideo: Blank<VideoRow> = { avatarUrl: '', content: '', voteInfo: { options: [{ content: '' }] }, praiseCount: 0, commentCount: 0, starCount: 0 }
export const blankPost: Blank<DynamicInfo> = { ...blankVideo, shareCount: 0, imageList: [], videoList: [], topicList: [], circleList: [] }

// Lists

/**
 * Loads the next cards of the feed. Invalid cards are left out, so the result can have fewer than `pageSize` cards although the feed
 * continues. Only an empty result means the end of the feed.
 */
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
/** Returns the posts that a user likes. */
export const getPraiseByUserId = ({ userId, pageNo = 1, pageSize = 10 }: OfUser) => {
  // Makes the list reload when the user likes a post on another page.
  noteCall('/praiseLog')
  return rows<DynamicInfo>('/dynamicInfo/getPraiseByUserId', { userId, pageNo, pageSize }, blankPost).then(withMentions)
}
export const getPraiseByUserIdCount = ({ userId }: { userId: string }) =>
  post('/dynamicInfo/getPraiseByUserIdCount', { userId }).then(toCount)
/** Returns the posts of the people that the user follows. */
export const attentionList = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<DynamicInfo>('/dynamicInfo/attentionList', { pageNo, pageSize }, blankPost).then(withMentions)
export const pushList = ({ type, sort = 'weight', order = 'DESC', pageNo = 1 }: CardOrder & { pageNo?: number }) =>
  post('/dynamicInfo/pushList', { pageNo, type, sort, order })
export const getRealCards = ({ type, order, sort, longitude, latitude, pageNo = 1, pageSize = 10 }: CardOrder & Paging & Nearby) =>
  rows<PostCard>('/dynamicInfo/newCardList', { type, order, sort, longitude, latitude, pageNo, pageSize }, blankCard)
    .then(asPosts)
    .then((cards) => cards.map((card) => ({ ...card, isPraise: isSet(card.isPraise) })))
/** Returns the posts that are linked to a group chat. */
export const getListByTopic = ({ id, pageNo = 1, pageSize = 10 }: Paging & { id: string }) =>
  rows<PostCard & { praiseId?: string }>('/dynamicInfo/getByGroupIdList', { id, pageNo, pageSize }, blankCard)
    .then(asPosts)
    .then((cards) => cards.map((card) => ({ ...card, isPraise: Boolean(card.praiseId) })))
export const getBrowseHistory = ({ pageNo = 1, pageSize = 10 }: Paging = {}) =>
  rows<PostCard>('/dynamicViewLog/myList', { pageNo, pageSize }, blankCard).then(asPosts)

// One post

export const getById = (id: string) => noticingDeletion('remove_dynamic', id, post<DynamicInfo>('/dynamicInfo/getByIdInfo', { id }, blankPost))
export const getToChange = (id: string) => load<DynamicInfo>('/dynamicInfo/getByIdInfo', { id }, { mustBeNew: true }, blankPost)
export const remove = locked((id: string) => change('/dynamicInfo/delete', { id }))
export const update = locked(({ mention, groupId, ...changed }: PostDraft & { dynamicId: string }) =>
  change('/dynamicInfo/update', { ...changed, mentionList: mention, userGroupId: groupId }),
)

const publishing = createLock()
/** Publishes a post. The response can contain a message for the author (`title`) and the id of the new post (`data.id`). */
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
