import type { MediaItem } from '../../src/api/records.ts'
import { activities, activityType } from '../records/activities.ts'
import { articles, articleType } from '../records/articles.ts'
import { commentType, type Comment } from '../records/comments.ts'
import { follows } from '../records/follows.ts'
import { likes, stars } from '../records/marks.ts'
import { notices, type Notice } from '../records/notices.ts'
import { posts, postsOf, postType } from '../records/posts.ts'
import { userInfoOf } from '../records/profiles.ts'
import { topicsNamed } from '../records/topics.ts'
import { userOf, users } from '../records/users.ts'
import { morePictures } from './album.ts'
import { after, between, chance, day, present, shuffled } from './chance.ts'
import { crowdIds } from './crowd.ts'
import { seedQuestions } from './fillQuestions.ts'
import { storyIds, tellStories } from './fillStories.ts'
import { userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'
import { people } from './people.ts'
import { pets } from './pets.ts'
import { answers, chatter, remarksFor, shown } from './remarks.ts'
import { isReadBy, noticeOf, say } from './speak.ts'
import type { Topic } from './topics.ts'

interface Item {
  type: string
  id: string
  userId: string
  createDate: number
  topicIds: readonly string[]
}

/** Creates likes, comments, collected items, the questions of the forum, and the users' notices of the last three weeks. */
export function seedTalk(): void {
  const told = allItems().flatMap((item) => {
    const popularity = chance() ** 1.6
    const readers = shuffled(names.filter((name) => userIdOf(name) !== item.userId))
    const fans = readers.slice(0, 1 + Math.floor(popularity * (readers.length - 3)))
    const talkers = shuffled(fans).slice(0, Math.round(popularity * 7 + chance() * 2))
    return [...fans.flatMap((name) => like(item, name)), ...discuss(item, talkers, readers.at(-1))]
  })
  const inPosts = names.flatMap((name) => postsOf(userIdOf(name)).flatMap((post) => namedIn(post, { type: postType, id: post.dynamicId }, name)))
  const recent = [...told, ...inPosts, ...newFollowers(), ...seedQuestions(), ...tellStories()].filter((notice) => notice.createDate > present - 21 * day)
  for (const notice of recent.sort((one, other) => one.createDate - other.createDate)) notices.put(notice)
}

/** Makes sure that certified users have enough charm and likes to write articles. */
export function seedWriters(): void {
  for (const user of names.map((name) => userOf(userIdOf(name))).filter(({ approve }) => approve)) {
    const own = postsOf(user.userId)
    const missing = Math.max(220 - userInfoOf(user).praiseCount, 0)
    const fans = crowdIds.slice(0, Math.ceil(missing / own.length))
    for (const { dynamicId, createDate } of own) for (const userId of fans) likes.put({ userId, businessType: postType, businessId: dynamicId, createDate })
    users.put({ ...user, charm: Math.max(user.charm, 3000) })
  }
}

function allItems(): Item[] {
  return [
    ...posts.all().filter((post) => post.isCheck === '1' && !storyIds.has(post.dynamicId)).map((post) => ({ ...post, type: postType, id: post.dynamicId })),
    ...articles.all().map((article) => ({ ...article, type: articleType, id: article.articleId })),
    ...activities.all().map((activity) => ({ ...activity, type: activityType, id: activity.activityId })),
  ]
}

/** Adds a like at a random time in the month after the item was created. If this time is in the future, adds no like. */
function like(item: Item, name: Name): Notice[] {
  const age = present - item.createDate
  // An item from the last 24 hours gets all its likes between its creation and now. Otherwise, it would have hardly any likes yet.
  const createDate = Math.floor(item.createDate + chance() * (age < day ? age : 30 * day))
  const isKept = item.type !== activityType && chance() > 0.85
  if (createDate > present) return []
  const mark = { userId: userIdOf(name), businessType: item.type, businessId: item.id, createDate }
  likes.put(mark)
  if (isKept) stars.put(mark)
  return [noticeOf(item, name, 2, '赞了你', createDate)]
}

/** Adds comments and replies to an item. Some comments mention a friend, and some contain a photo of the commenter's pet. */
function discuss(item: Item, talkers: Name[], friend?: Name): Notice[] {
  const topics = topicsNamed(item.topicIds).map((topic) => topic.topicName as Topic)
  const remarks = shuffled([...new Set(remarksFor(topics))])
  const times = talkers.map(() => after(item.createDate)).sort((one, other) => one - other)
  return talkers.flatMap((name, index) => {
    const [remark = '', time = present] = [remarks[index], times[index]]
    const photo = chance() > 0.94 ? photoOf(name) : undefined
    const text = friend && chance() > 0.92 ? `<u>${people[friend].name}</u> 快来看，${remark}` : remark
    const comment = say(item, name, photo ? any(shown) : text, time, undefined, photo)
    return [noticeOf(item, name, 3, comment.content, time, comment.commentId), ...namedIn(comment, item, name), ...answer(item, comment, talkers)]
  })
}

/** Returns the notices for the people who are mentioned in a post or a comment. */
function namedIn({ mention, content, createDate, commentId }: Pick<Comment, 'mention' | 'content' | 'createDate'> & Partial<Comment>, item: Pick<Item, 'type' | 'id'>, from: Name): Notice[] {
  return mention.map(({ userId }) => ({ ...noticeOf(item, from, 4, content, createDate, commentId), toUserId: userId }))
}

/** Adds replies to a comment. The author of the item often replies, too. A few comments start a long discussion. */
function answer(item: Item, comment: Comment, talkers: Name[]): Notice[] {
  const author = names.find((name) => userIdOf(name) === item.userId)
  const others = shuffled(talkers.filter((name) => userIdOf(name) !== comment.userId))
  const isLively = talkers.length > 5 && chance() > 0.8
  const speakers = [...(author && chance() > 0.3 ? [author] : []), ...others.slice(0, isLively ? 9 : between(0, 2))]
  const lines = shuffled(chatter)
  const replies = speakers.reduce<Comment[]>((said, name, index) => {
    const last = said.at(-1) ?? comment
    const content = name === author ? any(answers) : (lines[index] ?? '')
    return [...said, say(item, name, content, after(last.createDate, 1), chance() > 0.5 ? last : comment)]
  }, [])
  for (const { userId, createDate } of replies.slice(0, between(0, 9))) {
    likes.put({ userId, businessType: commentType, businessId: comment.commentId, createDate })
  }
  return speakers.flatMap((name, index) => {
    const reply = replies[index]
    const isToComment = reply?.parentId === comment.commentId
    return isToComment ? [noticeOf({ type: commentType, id: comment.commentId }, name, 3, reply.content, reply.createDate, reply.commentId)] : []
  })
}

function photoOf(name: Name): MediaItem | undefined {
  const [own] = Object.entries(pets).find(([, [owner]]) => owner === name) ?? []
  return own ? morePictures(own, 1)[0] : undefined
}

function any(texts: readonly string[]): string {
  return texts[between(0, texts.length - 1)] ?? ''
}

function newFollowers(): Notice[] {
  return follows.all().map(({ id, userId, toId, createDate }) => {
    const item = { businessType: 6, businessId: userId, coverText: '', coverImage: '', ext: {} }
    return { ...item, id, userId, toUserId: toId, type: 8, content: '关注了你', createDate, isRead: isReadBy(createDate) }
  })
}
