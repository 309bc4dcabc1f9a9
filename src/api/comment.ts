import { locked } from '@/utils/locked'
import { change, post, rows } from './mainAjax'
import { withMention, type Flag, type MediaItem, type Mention, type Paging } from './records'
import type { UserRow } from './user'

export { trialEnum } from './dynamic'

/** The fields that a comment and a reply to a comment have in common. */
export interface CommentRow extends UserRow {
  commentId: string
  /** The id of the item that the comment is about, such as a post. */
  businessId: string
  businessType: string
  /** For a reply: the id of the comment or reply that it responds to. */
  parentId: string
  pendent?: string
  approve?: Flag
  /** Text with `<u>` around mentions and `<e>` around emoji. */
  content: string
  mention: Mention[]
  media: MediaItem[]
  /** "yyyy-MM-dd HH:mm:ss" */
  createDate: string
  createRegion?: string
  /** The review state: "0" rejected, "1" passed, "2" or "3" under review. */
  isCheck: string
  praiseCount: number
  /** Set if the viewer likes the comment. */
  like?: Flag
}

export interface CommentReply extends CommentRow {
  /** The author of the comment or reply that this reply responds to. */
  toUserId?: string
  toUserName?: string
}

export interface CommentInfo extends CommentRow {
  replyCount: number
  /** The first replies to the comment. The others are loaded separately. */
  commentReplyRespList: CommentReply[]
}

/** A comment or reply as servers send it, with the mentioned users as JSON text in `at`. */
export type Sent<Row extends CommentRow> = Omit<Row, 'mention' | 'commentReplyRespList'> & { at?: string } & (
  Row extends CommentInfo ? { commentReplyRespList: Sent<CommentReply>[] } : unknown
)

interface Item {
  id: string
  genre: number | string
}

export interface NewComment extends Item {
  content: string
  mention?: Mention[]
  media?: MediaItem[]
  /** If set, these two fields are sent instead of `id` and `genre`. */
  businessId?: string
  businessType?: number | string
}

export const blankReply = { media: [], praiseCount: 0 }
export const blankComment = { ...blankReply, replyCount: 0, commentReplyRespList: [blankReply] }

export function readComment(comment: Sent<CommentInfo>): CommentInfo {
  return { ...withMention(comment), commentReplyRespList: comment.commentReplyRespList.map(withMention) }
}

export const getList = ({ id, genre, pageNo = 1, pageSize = 10 }: Item & Paging) =>
  records('/commentInfo/list', { businessId: id, businessType: genre, pageNo, pageSize })
export const easyList = ({ id, pageNo }: { id: string; pageNo: number }) =>
  records('/commentInfo/easyList', { businessId: id, businessType: 2, pageNo })
/** Returns all comments on an item in one response, but only the first replies to each comment. */
export const getListNoLimit = async ({ id, genre }: Item) =>
  (await rows<Sent<CommentInfo>>('/commentInfo/listNoLimit', { businessId: id, businessType: genre }, blankComment)).map(readComment)
/** `offset` is the number of replies to skip. */
export const getReplies = async ({ id, genre, cId, offset = 0, count = 10 }: Item & { cId: string; offset?: number; count?: number }) => {
  const part = { businessId: id, businessType: genre, commentId: cId, offset, count }
  return (await rows<Sent<CommentReply>>('/commentInfo/getByCommentReplyListOffset', part, blankReply)).map(withMention)
}

/** Returns the saved comment from the server's response, or {} if the response is empty. Some servers send only a part of the fields. */
const taken = <Row extends object>(sent?: Row): Partial<Row> => sent ?? {}

export const add = locked(({ id, genre, content, mention = [], ...more }: NewComment) =>
  change<Sent<CommentInfo> | undefined>('/commentInfo/add', { businessId: id, businessType: genre, content, mentionList: mention, ...more }, blankComment).then(taken),
)
/** Adds a reply to the comment or reply with the id `pid`. If `pid` is empty, adds a comment on the item itself. */
export const addReply = locked(({ id, genre, content, pid = '', mention = [], ...more }: NewComment & { pid?: string }) => {
  const reply = { businessId: id, businessType: genre, content, parentId: pid, mentionList: mention, ...more }
  return change<Sent<CommentReply> | undefined>('/commentInfo/addReply', reply, blankReply).then(taken)
})
export const remove = locked((ids: string) => change('/commentInfo/delete', { ids }))

async function records(url: string, data: object): Promise<CommentInfo[]> {
  const reply = await post<{ records: Sent<CommentInfo>[] } | undefined>(url, data, { records: [blankComment] })
  return (reply?.records ?? []).map(readComment)
}
