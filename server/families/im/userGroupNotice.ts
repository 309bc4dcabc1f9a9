import type { UserGroupNotice } from '../../../src/api/group.ts'
import { page, refuse, refuseUnless, type Call, type Family, type Input } from '../../family.ts'
import { groupNotices, noticeInfoOf, noticesIn, type GroupNotice } from '../../records/groupNotices.ts'
import { groupFor } from '../../records/members.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'

const longest = 300

export default {
  /** Returns the announcements in a group, the latest first. */
  byGrpupIdList: ({ input, userId }): UserGroupNotice[] => page(noticesIn(groupFor('member', input.text('id'), userId).id).toReversed(), input).map(noticeInfoOf),

  /** Returns an announcement, or undefined if it was deleted. */
  detail({ input, userId }): UserGroupNotice | undefined {
    const notice = groupNotices.get(input.text('id'))
    if (notice) groupFor('member', notice.groupId, userId)
    return notice && noticeInfoOf(notice)
  },

  add({ input, userId }): { id: string } {
    const told = { groupId: groupFor('manager', input.text('groupId'), userId).id, ...wordsIn(input) }
    const { id } = madeBefore(groupNotices.all(), told) ?? groupNotices.put({ ...told, id: newId(), createDate: now() })
    return { id }
  },
  update: (call): void => void groupNotices.put({ ...noticeFor(call), ...wordsIn(call.input) }),
  delete: (call): void => groupNotices.remove(noticeFor(call).id),
} satisfies Family

function noticeFor({ input, userId }: Call): Readonly<GroupNotice> {
  const notice = groupNotices.get(input.text('id')) ?? refuse('该公告已删除')
  groupFor('manager', notice.groupId, userId)
  return notice
}

function wordsIn(input: Input): Pick<UserGroupNotice, 'noticeTitle' | 'noticeContent' | 'noticeType' | 'href' | 'hrefType'> {
  const noticeContent = input.text('noticeContent')
  refuseUnless(noticeContent && noticeContent.length <= longest, `公告内容为1到${longest}字`)
  return { noticeTitle: input.text('noticeTitle'), noticeContent, noticeType: input.number('noticeType'), href: input.text('href'), hrefType: input.number('hrefType') }
}
