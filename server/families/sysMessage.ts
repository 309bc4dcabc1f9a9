import type { SentMessage, UnreadCount, Visitor } from '../../src/api/notice.ts'
import { page, type Call, type Family } from '../family.ts'
import { notices, type Notice } from '../notices.ts'
import { timeText } from '../times.ts'
import { authorOf } from '../users.ts'
import { visits } from '../visits.ts'

const commentTypes = ['3', '4', '5', '回答']

export default {
  userList: (call) => page(noticesFor(call, 'type'), call.input).map(sent),
  userListV2: (call) => page(noticesFor(call, 'type'), call.input).map(sent),
  userListV2Unread: (call) => noticesFor(call, 'type').filter(isUnread).map(sent),

  userUnreadCount({ userId }): UnreadCount {
    const count = (types: string[]) => notices.all().filter((notice) => isFor(notice, userId, types) && isUnread(notice)).length
    return { praiseCount: count(['2']), commentCount: count(commentTypes), fansCount: count(['8']) }
  },

  updateReadStatusV2({ input, userId }) {
    const notice = notices.get(input.text('id'))
    if (notice?.toUserId === userId) notices.put({ ...notice, isRead: '1' })
  },

  /** Here `id` holds message types. */
  batchUpRead(call) {
    for (const notice of noticesFor(call, 'id').filter(isUnread)) notices.put({ ...notice, isRead: '1' })
  },

  /** Who looked at the user's own page, the latest first. */
  visitLogByUserId({ userId }): Visitor[] {
    const own = visits.all().filter((visit) => visit.userId === userId).reverse()
    return own.map((visit) => ({ ...authorOf(visit.visitorId), lastLoginDate: timeText(visit.createDate) }))
  },
} satisfies Family

function noticesFor({ input, userId }: Call, field: string): Readonly<Notice>[] {
  return notices.all().filter((notice) => isFor(notice, userId, input.texts(field))).reverse()
}

function isFor(notice: Notice, userId: string, types: string[]): boolean {
  return notice.toUserId === userId && types.includes(String(notice.type))
}

function isUnread(notice: Notice): boolean {
  return notice.isRead === '0'
}

function sent(notice: Notice): SentMessage {
  return { ...notice, ...authorOf(notice.userId), ext: JSON.stringify(notice.ext) }
}
