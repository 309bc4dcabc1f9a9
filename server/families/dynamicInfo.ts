import type { DynamicDraft, DynamicInfo } from '../../src/api/dynamic.ts'
import type { Mention } from '../../src/api/records.ts'
import type { VoteInfo } from '../../src/api/vote.ts'
import { articleCardOf } from '../articles.ts'
import { circlesNamed, mayPostIn } from '../circles.ts'
import { page, refuse, refuseUnless, type Call, type Family, type Input } from '../family.ts'
import { feedPage } from '../feed.ts'
import { likes } from '../marks.ts'
import { notify } from '../notices.ts'
import { cardOf, isVisible, postInfoOf, posts, postsOf, postType, videoOf, type Post } from '../posts.ts'
import { newGuid, newId, table } from '../records.ts'
import { now } from '../times.ts'
import { userOf } from '../users.ts'
import { mediaOf, mentionsIn } from '../written.ts'

const mostPictures = 9

/** The one draft of each user. */
const drafts = table<DynamicDraft & { userId: string }>('postDraft', (draft) => draft.userId)

export default {
  /** Each card travels as a text of its own. */
  cardList: ({ input, visitorId }) =>
    feedPage(input, visitorId).map((entry) => JSON.stringify('dynamicId' in entry ? cardOf(entry, visitorId) : articleCardOf(entry, visitorId))),

  /** Whoever has the link may read a post under review too; the app veils it. */
  getByIdInfo({ input, visitorId }): DynamicInfo {
    const post = posts.get(input.text('id'))
    return post && !post.isDeleted ? postInfoOf(post, visitorId) : refuse('该动态已被删除')
  },

  getByTopicId({ input, visitorId }): DynamicInfo[] {
    const tagged = seenBy(visitorId).filter((post) => post.topicIds.includes(input.text('topicId')))
    return page(tagged, input).map((post) => postInfoOf(post, visitorId))
  },
  getByUserId({ input, visitorId }): DynamicInfo[] {
    const type = input.text('type')
    const own = postsOf(input.text('userId'), visitorId).filter((post) => !type || post.type === type)
    return page(own, input).map((post) => postInfoOf(post, visitorId))
  },
  getPraiseByUserId: ({ input, visitorId }) => page(likedBy(input.text('userId'), visitorId), input).map((post) => postInfoOf(post, visitorId)),
  getPraiseByUserIdCount: ({ input, visitorId }) => likedBy(input.text('userId'), visitorId).length,

  relatedList: (call) => page(relatedTo(call, '2'), call.input).map((post) => cardOf(post, call.visitorId)),
  relatedVideo: (call) => page(relatedTo(call, '3'), call.input).map((post) => videoOf(post, call.visitorId)),
  byUserRelatedVideo({ input, visitorId }) {
    const videos = postsOf(input.text('userId'), visitorId).filter((post) => post.type === '3' && post.dynamicId !== input.text('dynamicId'))
    return page(videos, input).map((post) => videoOf(post, visitorId))
  },

  add({ input, userId }) {
    refuseUnless(mayPostIn(input.text('circleId'), userId), '加入圈子后才能发布')
    const post = posts.put({
      ...written(input),
      dynamicId: newGuid(),
      userId,
      title: '',
      circleIds: input.texts('circles'),
      circleId: input.text('circleId'),
      moduleId: input.text('moduleId'),
      createDate: now(),
      createRegion: userOf(userId).province,
      isCheck: '1',
      shareCount: 0,
      isDeleted: false,
    })
    tellMentioned(post, [])
    return { title: '发布成功', data: { id: post.dynamicId } }
  },

  update({ input, userId }) {
    const post = ownPost(input.text('dynamicId'), userId)
    tellMentioned(posts.put({ ...post, ...written(input, post) }), post.mention)
  },

  delete({ input, userId }) {
    posts.put({ ...ownPost(input.text('id'), userId), isDeleted: true })
  },

  addDraft({ input, userId }) {
    const media = (type: '1' | '2') => input.records(type === '1' ? 'images' : 'videos').map((item) => ({ type, mediaUrl: item.text('mediaUrl') }))
    drafts.put({
      userId,
      dynamicId: newId(),
      content: input.text('content'),
      ...placeOf(input),
      dynamicMedia: [...media('1'), ...media('2')],
      topicInfo: circlesNamed(input.texts('circles')),
    })
  },
  getDraft: ({ userId }) => drafts.get(userId) ?? null,
  delDraft({ input, userId }) {
    if (drafts.get(userId)?.dynamicId === input.text('id')) drafts.remove(userId)
  },
} satisfies Family

function seenBy(visitorId?: string): Readonly<Post>[] {
  return posts.all().filter((post) => isVisible(post, visitorId)).reverse()
}

/** What somebody liked last comes first. */
function likedBy(userId: string, visitorId?: string): Readonly<Post>[] {
  const liked = likes.ofUser(userId).filter((like) => like.businessType === postType).flatMap((like) => posts.get(like.businessId) ?? [])
  return liked.filter((post) => isVisible(post, visitorId)).reverse()
}

/** Posts that share a topic come first, then the others, so that there is always something to go on with. */
function relatedTo({ input, visitorId }: Call, type: Post['type']): Readonly<Post>[] {
  const topicIds = input.texts('topicList')
  const others = seenBy(visitorId).filter((post) => post.type === type && post.dynamicId !== input.text('dynamicId'))
  const isRelated = (post: Post) => post.topicIds.some((id) => topicIds.includes(id))
  return [...others.filter(isRelated), ...others.filter((post) => !isRelated(post))]
}

function ownPost(id: string, userId: string): Readonly<Post> {
  const post = posts.get(id)
  if (!post || post.isDeleted) refuse('该动态已被删除')
  refuseUnless(post.userId === userId, '只能修改自己的动态')
  return post
}

/** What a writer decides about a post. */
function written(input: Input, before?: Readonly<Post>) {
  const [pictures, videos] = [input.records('images').map(mediaOf), input.records('videos').map(mediaOf)]
  const content = input.text('content').trim()
  refuseUnless(content || pictures.length || videos.length, '请填写内容')
  refuseUnless(pictures.length <= mostPictures, `最多上传${mostPictures}张图片`)
  return {
    petId: input.text('petId'),
    type: videos.length ? ('3' as const) : ('2' as const),
    media: videos.length ? videos.slice(0, 1) : pictures.sort((one, other) => (one.sortNo ?? 0) - (other.sortNo ?? 0)),
    content,
    mention: mentionsIn(input),
    topicIds: input.texts('topic'),
    groupId: input.text('userGroupId'),
    ...placeOf(input),
    voteInfo: pollOf(input.record('voteInfo'), before?.voteInfo),
  }
}

function placeOf(input: Input) {
  const number = (name: string) => (input.text(name) ? input.number(name) : undefined)
  return { addr: input.text('addr'), longitude: number('longitude'), latitude: number('latitude') }
}

/** `operationType` 0 leaves a poll as it is and 3 removes it. An option that keeps its id keeps its votes. */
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
