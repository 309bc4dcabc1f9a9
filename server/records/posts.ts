import type { DynamicInfo, PostCard, VideoRow } from '../../src/api/dynamic.ts'
import type { MediaItem, Mention } from '../../src/api/records.ts'
import type { VoteInfo } from '../../src/api/vote.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { circlesNamed, circles } from './circles.ts'
import { commentsOf } from './comments.ts'
import { followOf } from './follows.ts'
import { linkedGroup } from './groups.ts'
import { addKind } from './items.ts'
import { likes, stars } from './marks.ts'
import { pets } from './pets.ts'
import { topicNames, topicsNamed } from './topics.ts'
import { authorOf, users } from './users.ts'
import { isVisible, visibleOf } from './visibility.ts'
import { countedPoll } from './votes.ts'

/** The `businessType` of posts. Likes, comments and collections store it together with the id of the post. */
export const postType = '1'

export interface Post {
  dynamicId: string
  userId: string
  petId: string
  /** "3" if the post has a video, otherwise "2". */
  type: '2' | '3'
  /** The pictures of the post, or its video. The `smallUrl` of a video is its cover picture. */
  media: MediaItem[]
  title: string
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  content: string
  mention: Mention[]
  topicIds: string[]
  /** The circles that the post names as its themes. */
  circleIds: string[]
  /** The id of the circle in which the post was written, and the id of the section there. Both can be empty. */
  circleId: string
  moduleId: string
  /** The id of the linked group chat, or empty. */
  groupId: string
  addr: string
  latitude?: number
  longitude?: number
  voteInfo?: VoteInfo
  /** Unix time in seconds. */
  createDate: number
  createRegion: string
  isCheck: string
  shareCount: number
  isDeleted: boolean
}

/** Ordered by time, the oldest first. */
export const posts = table<Post>('post', (post) => post.dynamicId)

const byUser = gathered(posts, (post) => post.userId)
const byPet = gathered(posts, (post) => post.petId)
export const postsOn = gathered(posts, (post) => post.topicIds)

/** Returns a user's posts that the visitor may see, the latest first. */
export function postsOf(userId: string, visitorId?: string): Readonly<Post>[] {
  return visibleOf(byUser(userId), visitorId)
}

/** Returns the posts about a pet that the visitor may see, the latest first. */
export function postsAbout(petId: string, visitorId?: string): Readonly<Post>[] {
  return visibleOf(byPet(petId), visitorId)
}

export function cardOf(post: Readonly<Post>, visitorId?: string): PostCard {
  const { dynamicId, media, title, content, addr, topicIds, isDeleted } = post
  const [cover] = media
  const { userId, userName, avatarUrl } = authorOf(post.userId)
  return {
    group: 'dynamic',
    type: post.type === '3' ? 3 : 2,
    dynamicId,
    userId,
    userName,
    avatarUrl,
    coverImage: cover?.smallUrl ?? '',
    width: cover?.width,
    height: cover?.height,
    mediaCount: media.length,
    title,
    content,
    topicNames: topicNames(topicIds),
    addr,
    praiseCount: likes.of(postType, dynamicId).length,
    isPraise: likes.has(visitorId, postType, dynamicId) ? 1 : 0,
    isDelete: isDeleted ? 1 : 0,
  }
}

export function postInfoOf(post: Readonly<Post>, visitorId?: string): DynamicInfo {
  const { dynamicId, userId, media, mention, topicIds, circleIds, circleId, createDate } = post
  const author = users.get(userId)
  const attentionId = followOf(visitorId, userId)?.id ?? ''
  return {
    ...authorOf(userId),
    dynamicId,
    charm: author?.charm ?? 0,
    canNumber: author?.canNumber ?? 0,
    profiles: author?.profiles ?? '',
    isAttention: attentionId ? 1 : 0,
    attentionId,
    petId: pets.get(post.petId)?.petId ?? '',
    type: post.type,
    imageList: post.type === '2' ? media : [],
    videoList: post.type === '3' ? media : [],
    coverImage: media[0]?.smallUrl ?? '',
    height: playerHeight(media[0]),
    title: post.title,
    content: post.content,
    at: JSON.stringify(mention),
    topicList: topicsNamed(topicIds),
    circleList: circlesNamed(circleIds),
    circleId,
    circleName: circles.get(circleId)?.circleName ?? '',
    dyRelGroup: linkedGroup(post.groupId),
    addr: post.addr,
    latitude: post.latitude,
    longitude: post.longitude,
    voteInfo: post.voteInfo && countedPoll(dynamicId, post.voteInfo, visitorId),
    createDate: timeText(createDate),
    createRegion: post.createRegion,
    isCheck: post.isCheck,
    isPraise: likes.has(visitorId, postType, dynamicId) ? 1 : 0,
    praiseCount: likes.of(postType, dynamicId).length,
    commentCount: commentsOf(postType, dynamicId).length,
    isStar: stars.has(visitorId, postType, dynamicId) ? 1 : 0,
    starCount: stars.of(postType, dynamicId).length,
    shareCount: post.shareCount,
  }
}

/** Returns the height that a picture or video has if it is scaled to a width of 750 pixels, or 0 if its size is unknown. */
function playerHeight({ width, height } = { width: 0, height: 0 }): number {
  return width ? Math.round((750 * height) / width) : 0
}

export function videoOf(post: Readonly<Post>, visitorId?: string): VideoRow {
  return { ...postInfoOf(post, visitorId), mediaUrl: post.media[0]?.mediaUrl ?? '' }
}

addKind(postType, (id, visitorId) => {
  const post = posts.get(id)
  if (!post) return
  const { userId, media, content, type } = post
  return { userId, coverImage: media[0]?.smallUrl ?? '', coverText: content, ext: { dynInfo: { id, type } }, isVisible: isVisible(post, visitorId) }
})
