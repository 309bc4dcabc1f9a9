/*
 * Builds the comments and notices that seeded people leave on an item. Comments are stored at
 * once, whereas a notice is only returned, so the caller has to store it. Ids are derived from the
 * contents, so the same input leads to the same id input.
 */
import type { MediaItem } from '../../src/api/records.ts'
import { comments, type Comment } from '../records/comments.ts'
import { itemOf } from '../records/items.ts'
import type { Notice } from '../records/notices.ts'
import { day, present } from './chance.ts'
import { mentionsIn } from './fillPosts.ts'
import { idOf, userIdOf } from './ids.ts'
import type { Name } from './names.ts'
import { people } from './people.ts'

/** The post, article or other item that a comment or notice is about. */
interface Item {
  type: string
  id: string
}

/**
 * A reply joins the thread of the comment it answers, or starts one from that comment's id if it
 * has none. If B answers A and C answers B, both have thread A, but the parent of C is B. The time
 * is not part of the id.
 */
export function say(item: Item, name: Name, content: string, createDate: number, answered?: Comment, photo?: MediaItem): Comment {
  return comments.put({
    commentId: idOf('comment', `${name} ${item.id} ${content} ${answered?.commentId ?? ''}`),
    businessId: item.id,
    businessType: item.type,
    threadId: answered ? answered.threadId || answered.commentId : '',
    parentId: answered?.commentId ?? '',
    userId: userIdOf(name),
    content,
    mention: mentionsIn(content),
    media: photo ? [photo] : [],
    createDate,
    createRegion: people[name].place[0],
    isCheck: '1',
  })
}

/** Returns the `isRead` of a notice. Notices that are older than two days count as read ("1"). */
export function isReadBy(createDate: number): '0' | '1' {
  // The comparison is strict, so a notice that is exactly two days old is still unread.
  return createDate < present - 2 * day ? '1' : '0'
}

export function noticeOf(item: Item, from: Name, type: number, content: string, createDate: number, commentId?: string): Notice {
  // The owner of the item receives the notice, so the item must be known before this call. With a
  // comment id, a copy of `ext` gets that id, leaving the item's own object unchanged.
  const { userId, coverImage, coverText, ext } = itemOf(item.type, item.id)
  return {
    id: idOf('notice', `${from} ${type} ${item.id}`),
    userId: userIdOf(from),
    toUserId: userId,
    type,
    businessType: item.type,
    businessId: item.id,
    content,
    coverText,
    coverImage,
    ext: commentId ? { ...ext, id: commentId } : ext,
    createDate,
    isRead: isReadBy(createDate),
  }
}
