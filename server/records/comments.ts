import type { MediaItem, Mention } from '../../src/api/records.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { addKind, findItem } from './items.ts'

/** The `businessType` of comments. Likes and notices store it together with the id of a comment. */
export const commentType = '3'

export interface Comment {
  commentId: string
  /** The id of the post, article or other item that the comment is about. */
  businessId: string
  businessType: string
  /** For a reply: the id of the comment that started the thread. Otherwise empty. */
  threadId: string
  /** For a reply: the id of the comment or reply that it responds to. Otherwise empty. */
  parentId: string
  userId: string
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  content: string
  mention: Mention[]
  media: MediaItem[]
  /** Unix time in seconds. */
  createDate: number
  createRegion: string
  isCheck: string
}

export const comments = table<Comment>('comment', (comment) => comment.commentId)

const byItem = gathered(comments, (comment) => `${comment.businessType} ${comment.businessId}`)

/** Returns all comments on an item, the oldest first. The list also contains the replies, which can be anywhere between the comments. */
export const commentsOf = (businessType: string, id: string) => byItem(`${businessType} ${id}`)
/** Returns all replies in the thread of a comment, the oldest first. */
export const repliesIn = gathered(comments, (comment) => comment.threadId)
export const commentsBy = gathered(comments, (comment) => comment.userId)

/**
 * Registers comments as items that users can like and reply to. A comment has the cover image of the post or other item that it is about, and
 * is hidden together with this item.
 */
addKind(commentType, (id, visitorId) => {
  const comment = comments.get(id)
  if (!comment) return
  const item = findItem(comment.businessType, comment.businessId, visitorId)
  return item && { ...item, userId: comment.userId, coverText: comment.content, ext: { ...item.ext, id } }
})
