import { post, rows } from './mainAjax'
import { parsed, type Link, type Paging } from './records'
import type { UserRow } from './user'

export const types = { affiche: 1, interact: 2, comment: 3, dynamic: 4, article: 5, feed: 6, party: 7, follow: 8 } as const

/** The subjects of notices and push messages, for example a post (`dynamic`) or a new follower (`follow`). */
export const tosEnum = { dynamic: 1, article: 2, comment: 3, pet: 4, like: 5, follow: 6, question: '问答', answer: '回答', activity: 9 } as const

/** The events that notices report. `dynamic` means that somebody has mentioned the user. */
export const tomEnum = { system: 1, like: 2, comment: 3, dynamic: 4, article: 5, feed: 6, party: 7, follow: 8, answer: '回答' } as const

/** The ids that a notice refers to. Only the fields that apply are set. */
export interface NoticeItem {
  /** The id of the new comment or reply, or of the comment that somebody likes. */
  id?: string
  /** The post. `type` "3" means that it contains a video. */
  dynInfo?: { id: string; type: string }
  articleInfo?: { id: string }
  questionReply?: { id: string }
}

interface NoticeRow extends UserRow {
  id: string
  /** The event, one of `tomEnum`. */
  type: number | string
  /** The subject of the notice, one of `tosEnum`. */
  businessType: number | string
  businessId: string
  content: string
  /** The text or the title of the item, with `<u>` around mentions and `<e>` around emoji. */
  coverText: string
  coverImage: string
  /** In seconds since 1970. */
  createDate: number
  isRead: '0' | '1'
}

/** A personal notice as servers send it. */
export interface SentMessage extends NoticeRow {
  /** JSON text of a `NoticeItem`. */
  ext?: string
}

export interface SysMessage extends NoticeRow {
  ext: NoticeItem
}

/** An announcement from the operator to all users. */
export interface SysNotice extends Link {
  noticeId: string
  /** A short label that is shown before the title. */
  noticeType: string
  listClass: string
  noticeTitle: string
  /** HTML. */
  noticeContent: string
  /** The name of the sender, shown below the text. */
  remark: string
  createTime: string
}

export interface UnreadCount {
  /** Unread notices about likes and collected items. */
  praiseCount: number
  /** Unread notices about comments, replies, mentions and answers. */
  commentCount: number
  /** Unread notices about new followers. */
  fansCount: number
}

export interface Visitor extends UserRow {
  lastLoginDate: string
}

/** `type` is a value of `tomEnum`, or several values joined by ",". */
type NoticeQuery = Paging & { type: number | string }

export const getSysNotice = (pageNo = 1) => rows<SysNotice>('/sysNotice/list', { pageNo }, { noticeType: String, createTime: String })

const blank = { type: Number, businessType: Number, createDate: Number }

/** Returns notices. The fields of the `NoticeItem` are in the notice itself, not in `ext`. `createDate` is in milliseconds. */
export const getUserNotice = async ({ type, pageNo = 1, pageSize = 10 }: NoticeQuery) => {
  const messages = await rows<SentMessage>('/sysMessage/userList', { type, pageNo, pageSize }, blank)
  return messages.map(({ ext, ...row }) => ({ ...row, createDate: row.createDate * 1000, ...parsed<NoticeItem>(ext) }))
}

export const getUserNoticeV2 = Object.assign(
  async ({ type, pageNo = 1, pageSize = 10 }: NoticeQuery) =>
    withItems(await rows<SentMessage>('/sysMessage/userListV2', { type, pageNo, pageSize }, blank)),
  {
    types: { system: 1, praise: 2, comment: 3, follow: 8 },
    type2name: { 1: '系统消息', 2: '点赞', 3: '评论', 8: '关注' },
  },
)

export const getUserNoticeV2Unread = async ({ type }: { type: number | string }) =>
  withItems(await rows<SentMessage>('/sysMessage/userListV2Unread', { type }, blank))

export const visitLogByUserId = (userId: string) => rows<Visitor>('/sysMessage/visitLogByUserId', { userId }, { lastLoginDate: '' })
export const readStatus = (id: string) => post('/sysMessage/updateReadStatusV2', { id })
export const getUnread = () => post<UnreadCount | undefined>('/sysMessage/userUnreadCount', {}, { praiseCount: 0, commentCount: 0, fansCount: 0 })
/** Marks notices as read. Here, `id` is a type of notices, or several types joined by ",". */
export const clearUnread = (id: number | string) => post('/sysMessage/batchUpRead', { id })

function withItems(messages: SentMessage[]): SysMessage[] {
  return messages.map((row) => ({ ...row, ext: parsed<NoticeItem>(row.ext) ?? {} }))
}
