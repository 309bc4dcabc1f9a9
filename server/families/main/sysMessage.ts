import type { SentMessage, UnreadCount, Visitor } from '../../../src/api/notice.ts'
import { page, refuseUnless, type Call, type Family } from '../../family.ts'
import { commentType } from '../../records/comments.ts'
import { isHidden, quoteOf } from '../../records/items.ts'
import { countAgain, notices, noticesFor, type Notice } from '../../records/notices.ts'
import { answerType } from '../../records/questions.ts'
import { authorOf } from '../../records/users.ts'
import { visitsTo } from '../../records/visits.ts'
import { timeText } from '../../times.ts'

const commentTypes = ['3', '4', '5', '回答']

export default {
  userList: (call): SentMessage[] => page(askedNotices(call, 'type'), call.input).map(sent),
  userListV2: (call): SentMessage[] => page(askedNotices(call, 'type'), call.input).map(sent),
  userListV2Unread: (call): SentMessage[] => askedNotices(call, 'type').filter(isUnread).map(sent),

  userUnreadCount({ userId }): UnreadCount {
    const unread = noticesFor(userId).filter(isUnread)
    const count = (types: string[]): number => unread.filter(isOneOf(types)).length
    return { praiseCount: count(['2']), commentCount: count(commentTypes), fansCount: count(['8']) }
  },

  updateReadStatusV2({ input, userId }): void {
    const notice = notices.get(input.text('id'))
    if (!notice) return
    refuseUnless(notice.toUserId === userId, '只能查看自己的消息')
    notices.put({ ...notice, isRead: '1' })
  },

  /** Marks all notices of some types as read. The field `id` of this request contains the types. */
  batchUpRead(call): void {
    const unread = askedNotices(call, 'id').filter(isUnread)
    for (const notice of unread) notices.put({ ...notice, isRead: '1' })
    if (unread.length) countAgain(call.userId)
  },

  /** Returns the visitors of the user's own page, the latest first. */
  visitLogByUserId({ userId }): Visitor[] {
    const own = visitsTo(userId).toReversed()
    return own.map((visit) => ({ ...authorOf(visit.visitorId), lastLoginDate: timeText(visit.createDate) }))
  },
} satisfies Family

/** Returns the user's notices of some types, the latest first. `field` is the name of the request field that lists the types. */
function askedNotices({ input, userId }: Call, field: string): Readonly<Notice>[] {
  return noticesFor(userId).filter(isOneOf(input.texts(field))).reverse()
}

function isOneOf(types: string[]): (notice: Notice) => boolean {
  return (notice) => types.includes(String(notice.type))
}

function isUnread(notice: Notice): boolean {
  return notice.isRead === '0'
}

/**
 * Converts a notice for the app. Replaces the stored texts and pictures with the present ones, and removes those of items that were deleted
 * or that the receiver can't see.
 */
function sent(notice: Notice): SentMessage {
  const { toUserId, businessType, businessId, coverText, content, ext } = notice
  const about = quoteOf(String(businessType), businessId, toUserId)
  // For a reply, `businessId` is the start of the thread, but `coverText` contains the answered comment. Comments can't be edited.
  if (about?.coverText && String(businessType) === commentType) about.coverText = coverText
  const said = saidIn(notice)
  return {
    ...notice,
    ...about,
    ...authorOf(notice.userId),
    content: quoteOf(...said, toUserId)?.coverText ?? content,
    ext: JSON.stringify(isHidden(...said, toUserId) ? { ...ext, id: undefined } : ext),
  }
}

/** Returns the type and id of the item whose text the notice contains: a comment, an answer, or the item that the notice is about. */
function saidIn({ type, businessType, businessId, ext }: Notice): [businessType: string, id: string] {
  // The text of a notice about a like or a collected item wasn't written by a user, so it stays as it is.
  if (Number(type) === 2) return ['', '']
  if (ext.id) return [commentType, ext.id]
  return type === '回答' && ext.questionReply ? [answerType, ext.questionReply.id] : [String(businessType), businessId]
}
