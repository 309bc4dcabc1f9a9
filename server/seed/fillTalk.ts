import { activities, activityType } from '../activities.ts'
import { articles, articleType } from '../articles.ts'
import { comments, type Comment } from '../comments.ts'
import { likes, stars, type Mark } from '../marks.ts'
import { notices, type Notice } from '../notices.ts'
import { posts, postType } from '../posts.ts'
import { topicsNamed } from '../topics.ts'
import { itemOf } from '../items.ts'
import { after, between, chance, day, present, shuffled } from './chance.ts'
import { mentionsIn } from './fillPosts.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'
import { people } from './people.ts'
import { answers, remarksFor } from './remarks.ts'
import type { Topic } from './topics.ts'

/** Likes, collections and comments of everything, and the notices that people got for them lately. */
export function seedTalk(): void {
  const told: Notice[] = []
  const items = [
    ...posts.all().filter((post) => post.isCheck === '1').map((post) => ({ ...post, type: postType, id: post.dynamicId })),
    ...articles.all().map((article) => ({ ...article, type: articleType, id: article.articleId })),
    ...activities.all().map((activity) => ({ ...activity, type: activityType, id: activity.activityId })),
  ]

  for (const { type, id, userId, createDate, topicIds } of items) {
    const readers = shuffled(names.filter((name) => userIdOf(name) !== userId))
    const popularity = chance() ** 1.6
    const { coverImage, coverText, ext } = itemOf(type, id)

    function tell(from: Name, kind: number, content: string, time: number, cause = {}) {
      if (time < present - 21 * day) return
      const key = idOf('notice', `${from} ${kind} ${id} ${time}`)
      const isRead = time < present - 2 * day ? '1' : '0'
      told.push({ id: key, userId: userIdOf(from), toUserId: userId, type: kind, businessType: type, businessId: id, content, coverText, coverImage, ext: { ...ext, ...cause }, createDate: time, isRead })
    }

    const fans = readers.slice(0, 1 + Math.floor(popularity * (readers.length - 3)))
    for (const mark of fans.map((name): [Name, Mark] => [name, { userId: userIdOf(name), businessType: type, businessId: id, createDate: after(createDate) }])) {
      likes.put(mark[1])
      tell(mark[0], 2, '赞了你', mark[1].createDate)
      if (type !== activityType && chance() > 0.85) stars.put(mark[1])
    }

    const topics = topicsNamed(topicIds).map((topic) => topic.topicName as Topic)
    const said = shuffled([...new Set(remarksFor(topics))]).slice(0, Math.round(popularity * 7 + chance() * 2))
    const talkers = shuffled(fans)
    for (const { name, content, time } of said.flatMap((remark, index) => (talkers[index] ? [{ name: talkers[index], content: remark, time: after(createDate) }] : [])).sort((one, other) => one.time - other.time)) {
      const friend = chance() > 0.92 ? readers.find((each) => !talkers.includes(each)) : undefined
      const comment = put(name, friend ? `<u>${people[friend].name}</u> 快来看，${content}` : content, time)
      tell(name, 3, comment.content, time, { id: comment.commentId })
      const author = names.find((each) => userIdOf(each) === userId)
      if (author && chance() > 0.7) put(author, answers[between(0, answers.length - 1)] ?? '谢谢！', after(time, 1), comment)
    }

    function put(name: Name, content: string, time: number, answered?: Comment): Comment {
      return comments.put({
        commentId: idOf('comment', `${name} ${id} ${content} ${answered?.commentId}`),
        businessId: id,
        businessType: type,
        threadId: answered?.commentId ?? '',
        parentId: answered?.commentId ?? '',
        userId: userIdOf(name),
        content,
        mention: mentionsIn(content),
        media: [],
        createDate: time,
        createRegion: people[name].place[0],
        isCheck: '1',
      })
    }
  }

  for (const notice of told.sort((one, other) => one.createDate - other.createDate)) notices.put(notice)
}
