import { likes } from '../records/marks.ts'
import type { Notice } from '../records/notices.ts'
import { postType } from '../records/posts.ts'
import { present } from './chance.ts'
import { postId } from './fillPosts.ts'
import { userIdOf } from './ids.ts'
import { names } from './names.ts'
import { noticeOf, say } from './speak.ts'
import { stories } from './stories.ts'

export const storyIds = new Set(stories.map(({ row }) => postId(row)))

/** Creates the likes and comments of the posts in `stories.ts`. Returns the notices about these likes and comments. */
export function tellStories(): Notice[] {
  return stories.flatMap(({ row, hours, likes: count, talk = [] }) => {
    const item = { type: postType, id: postId(row) }
    const timeOf = (part: number) => Math.floor(present - hours * 3600 * (1 - part / 2))
    const fans = names.slice(-count).filter((name) => name !== row[0])
    const liked = fans.map((name, place) => {
      const createDate = timeOf(place / fans.length)
      likes.put({ userId: userIdOf(name), businessType: item.type, businessId: item.id, createDate })
      return noticeOf(item, name, 2, '赞了你', createDate)
    })
    const said = talk.map(([name, text], place) => {
      const comment = say(item, name, text, timeOf((place + 1) / (talk.length + 1)))
      return noticeOf(item, name, 3, text, comment.createDate, comment.commentId)
    })
    return [...liked, ...said].filter(({ userId, toUserId }) => userId !== toUserId)
  })
}
