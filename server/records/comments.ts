import type { MediaItem, Mention } from '../../src/api/records.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { addKind, findItem } from './items.ts'

/** How likes and notices name comments. */
export const commentType = '3'

export interface Comment {
  commentId: string
  /** The item that it is about. */
  businessId: string
  businessType: string
  /** For a reply: the comment that its thread began with, and the one that it answers. Empty for a comment. */
  threadId: string
  parentId: string
  userId: string
  /** Content markup. */
  content: string
  mention: Mention[]
  media: MediaItem[]
  /** Seconds. */
  createDate: number
  createRegion: string
  isCheck: string
}

export const comments = table<Comment>('comment', (comment) => comment.commentId)

const byItem = gathered(comments, (comment) => `${comment.businessType} ${comment.businessId}`)

/** Comments and replies of an item, the oldest first. */
export const commentsOf = (businessType: string, id: string) => byItem(`${businessType} ${id}`)
/** Everything that was said under a comment, the oldest first. */
export const repliesIn = gathered(comments, (comment) => comment.threadId)
export const commentsBy = gathered(comments, (comment) => comment.userId)

/** It is shown with the picture of what it is about, and only where that can be seen. */
addKind(commentType, (id, visitorId) => {
  const comment = comments.get(id)
  if (!comment) return
  const item = findItem(comment.businessType, comment.businessId, visitorId)
  return item && { ...item, userId: comment.userId, coverText: comment.content, ext: { ...item.ext, id } }
})
