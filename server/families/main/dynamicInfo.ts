import type { SentCirclePost } from '../../../src/api/circle.ts'
import type { DynamicDraft, DynamicInfo, PostCard, VideoRow } from '../../../src/api/dynamic.ts'
import type { Mention } from '../../../src/api/records.ts'
import type { VoteInfo } from '../../../src/api/vote.ts'
import { latest, meant, page, refuseUnless, type Call, type Family, type Input } from '../../family.ts'
import { articleCardOf } from '../../records/articles.ts'
import { feedOf, isPostIn, postsIn } from '../../records/circleFeed.ts'
import { circlesNamed, mayPostIn, runsCircle } from '../../records/circles.ts'
import { feedPage } from '../../records/feed.ts'
import { groups } from '../../records/groups.ts'
import { likes } from '../../records/marks.ts'
import { notify } from '../../records/notices.ts'
import { pets } from '../../records/pets.ts'
import { cardOf, postInfoOf, posts, postsAbout, postsOf, postsOn, postType, videoOf, type Post } from '../../records/posts.ts'
import { userOf } from '../../records/users.ts'
import { isVisible, visibleOf } from '../../records/visibility.ts'
import { noteVisit } from '../../records/visits.ts'
import { madeBefore, patienceWith } from '../../repeats.ts'
import { newGuid, newId, table } from '../../tables.ts'
import { now } from '../../times.ts'
import { mediaOf, mentionsIn } from '../written.ts'

const mostPictures = 9

/** The drafts of posts. A user has at most one draft. */
const drafts = table<DynamicDraft & { userId: string }>('postDraft', (draft) => draft.userId)

export default {
  /** The app expects each card as JSON text. */
  cardList: ({ input, visitorId }): string[] =>
    feedPage(input, visitorId).map((entry) => JSON.stringify('dynamicId' in entry ? cardOf(entry, visitorId) : articleCardOf(entry, visitorId))),

  /** Returns a post even if it hasn't passed the review. The app then decides what to show. */
  getByIdInfo: ({ input, visitorId }): DynamicInfo => postInfoOf(keptPost(input.text('id')), visitorId),

  getByTopicId({ input, visitorId }): DynamicInfo[] {
    const tagged = visibleOf(postsOn(input.text('topicId')), visitorId)
    return page(tagged, input).map((post) => postInfoOf(post, visitorId))
  },
  getByCircleIdList(call): SentCirclePost[] {
    const { input, visitorId } = call
    return feedOf(call, postsIn(input.text('id'), visitorId)).map(({ entry, isTop }) => ({ ...postInfoOf(entry, visitorId), isTop }))
  },
  /** Returns a user's posts. A request from another user counts as a visit, because only the pages about a user send it. */
  getByUserId({ input, visitorId }): DynamicInfo[] {
    const [type, userId] = [input.text('type'), input.text('userId')]
    noteVisit(userId, visitorId)
    const own = postsOf(userId, visitorId).filter((post) => !type || post.type === type)
    return page(own, input).map((post) => postInfoOf(post, visitorId))
  },
  getPraiseByUserId: ({ input, visitorId }): DynamicInfo[] =>
    page(likedBy(input.text('userId'), visitorId), input).map((post) => postInfoOf(post, visitorId)),
  getPraiseByUserIdCount: ({ input, visitorId }): number => likedBy(input.text('userId'), visitorId).length,

  getPetDynamicList: ({ input, visitorId }): DynamicInfo[] =>
    page(postsAbout(input.text('petId'), visitorId), input).map((post) => postInfoOf(post, visitorId)),

  relatedList: (call): PostCard[] => page(relatedTo(call, '2'), call.input).map((post) => cardOf(post, call.visitorId)),
  relatedVideo: (call): VideoRow[] => page(relatedTo(call, '3'), call.input).map((post) => videoOf(post, call.visitorId)),
  byUserRelatedVideo({ input, visitorId }): VideoRow[] {
    const videos = postsOf(input.text('userId'), visitorId).filter((post) => post.type === '3' && post.dynamicId !== input.text('dynamicId'))
    return page(videos, input).map((post) => videoOf(post, visitorId))
  },

  add({ input, userId }): { title: string; data: { id: string } } {
    const [circleIds, circleId, moduleId] = [input.texts('circles'), input.text('circleId'), input.text('moduleId')]
    refuseUnless(mayPostIn(circleId, userId), '加入圈子后才能发布')
    const told = { userId, ...written(input, userId), circleIds, circleId, moduleId, isDeleted: false }
    const known = madeBefore(postsOf(userId, userId), told, patienceWith(told.media))
    const post = known ?? posts.put({ ...told, dynamicId: newGuid(), title: '', createDate: now(), createRegion: userOf(userId).province, isCheck: '1', shareCount: 0 })
    if (!known) tellMentioned(post, [])
    return { title: '发布成功', data: { id: post.dynamicId } }
  },

  update({ input, userId }): void {
    const post = ownPost(input.text('dynamicId'), userId)
    tellMentioned(posts.put({ ...post, ...written(input, userId, post) }), post.mention)
  },

  /** Deletes a post. The owner and the administrators of a circle can delete all posts in it, not only their own. */
  delete({ input, userId }): void {
    const post = keptPost(input.text('id'))
    const isRunner = [post.circleId, ...post.circleIds].some((id) => isPostIn(id, post) && runsCircle(id, userId))
    posts.put({ ...(isRunner ? post : ownPost(post.dynamicId, userId)), isDeleted: true })
  },

  addDraft({ input, userId }): void {
    const media = (field: string, type: '1' | '2'): DynamicDraft['dynamicMedia'] => input.records(field).map((item) => ({ type, ...mediaOf(item) }))
    drafts.put({
      userId,
      dynamicId: newId(),
      content: input.longText('content', 'post'),
      ...placeOf(input),
      dynamicMedia: [...media('images', '1'), ...media('videos', '2')],
      topicInfo: circlesNamed(input.texts('circles')),
    })
  },
  getDraft: ({ userId }): DynamicDraft | null => drafts.get(userId) ?? null,
  delDraft({ input, userId }): void {
    if (drafts.get(userId)?.dynamicId === input.text('id')) drafts.remove(userId)
  },
} satisfies Family

/** Returns the posts that a user likes. Newly liked posts come first. */
function likedBy(userId: string, visitorId?: string): Readonly<Post>[] {
  const liked = likes.ofUser(userId).filter((like) => like.businessType === postType).flatMap((like) => posts.get(like.businessId) ?? [])
  return visibleOf(liked, visitorId)
}

/** Yields posts of one type. Posts with one of the given topics come first. */
function* relatedTo({ input, visitorId }: Call, type: Post['type']): Generator<Readonly<Post>> {
  const topicIds = input.texts('topicList')
  const isOther = (post: Readonly<Post>): boolean => post.type === type && post.dynamicId !== input.text('dynamicId') && isVisible(post, visitorId)
  const isRelated = (post: Readonly<Post>): boolean => post.topicIds.some((id) => topicIds.includes(id))
  yield* latest(posts.all(), (post) => isOther(post) && isRelated(post))
  yield* latest(posts.all(), (post) => isOther(post) && !isRelated(post))
}

const keptPost = (id: string): Readonly<Post> => meant(posts.get(id), ({ isDeleted }) => !isDeleted, '该动态已被删除')
const ownPost = (id: string, userId: string): Readonly<Post> => meant(keptPost(id), (post) => post.userId === userId, '只能修改自己的动态')

/** The fields of a post that its author fills in and can change later. */
type Written = Pick<Post, 'petId' | 'type' | 'media' | 'content' | 'mention' | 'topicIds' | 'groupId' | 'voteInfo' | 'addr' | 'longitude' | 'latitude'>

function written(input: Input, userId: string, before?: Readonly<Post>): Written {
  const [pictures, videos] = [input.records('images').map(mediaOf), input.records('videos').map(mediaOf)]
  const content = input.longText('content', 'post').trim()
  refuseUnless(content || pictures.length || videos.length, '请填写内容')
  refuseUnless(pictures.length <= mostPictures, `最多上传${mostPictures}张图片`)
  const [petId, groupId] = [input.text('petId'), input.text('userGroupId')]
  refuseUnless(['', before?.petId].includes(petId) || pets.get(petId)?.userId === userId, '只能选择自己的宠物')
  refuseUnless(['', before?.groupId].includes(groupId) || groups.get(groupId)?.userIds.includes(userId), '只能关联自己加入的群聊')
  return {
    petId,
    type: videos.length ? '3' : '2',
    media: videos.length ? videos.slice(0, 1) : pictures.sort((one, other) => (one.sortNo ?? 0) - (other.sortNo ?? 0)),
    content,
    mention: mentionsIn(input),
    topicIds: input.texts('topic'),
    groupId,
    ...placeOf(input),
    voteInfo: pollOf(input.record('voteInfo'), before?.voteInfo),
  }
}

function placeOf(input: Input): Pick<Post, 'addr' | 'longitude' | 'latitude'> {
  const number = (name: string): number | undefined => (input.text(name) ? input.number(name) : undefined)
  return { addr: input.text('addr'), longitude: number('longitude'), latitude: number('latitude') }
}

/** Reads the poll of a post. `operationType` 0 keeps the old poll, 3 removes the poll. Options that keep their ids keep their votes. */
function pollOf(poll: Input, before?: VoteInfo): VoteInfo | undefined {
  const options = poll.records('options')
  if (poll.number('operationType', 1) === 0) return before
  if (poll.number('operationType', 1) === 3 || !options.length) return
  return {
    type: poll.text('type') === '2' ? '2' : '1',
    title: poll.text('title'),
    options: options.map((option) => ({ id: option.text('id') || newId(), content: option.text('content') })),
  }
}

function tellMentioned(post: Readonly<Post>, before: readonly Mention[]): void {
  const isKnown = new Set(before.map((mention) => mention.userId))
  for (const toUserId of new Set(post.mention.map((mention) => mention.userId))) {
    if (isKnown.has(toUserId)) continue
    notify({
      userId: post.userId,
      toUserId,
      type: 4,
      businessType: 1,
      businessId: post.dynamicId,
      content: post.content,
      coverText: post.content,
      coverImage: post.media[0]?.smallUrl,
      ext: { dynInfo: { id: post.dynamicId, type: post.type } },
    })
  }
}
