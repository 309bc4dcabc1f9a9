import type { CircleRole, Vest } from '../../../src/api/circle.ts'
import type { CircleUserRel } from '../../../src/api/circleMember.ts'
import type { Flag } from '../../../src/api/records.ts'
import { page, refuse, type Call, type Family } from '../../family.ts'
import { circleOf } from '../../records/circleRights.ts'
import { membersOf, vestIn, type CircleMember } from '../../records/circles.ts'
import { authorOf } from '../../records/users.ts'
import { timeText } from '../../times.ts'

/** Each right is one bit: 1 add members, 2 edit the circle, 4 remove members, 8 post, 16 block members, 32 pin posts, 64 delete posts. */
const rights: Record<Vest, number> = { 圈主: 127, 管理员: 127, 成员: 8 }

export default {
  myUserRole({ input, userId }): Omit<CircleRole, 'isBlock'> & { isBlock: Flag } {
    const vest = vestIn(circleOf(input.text('id')).id, userId) ?? refuse('您还没有加入该圈子')
    return { vest, rule: rights[vest], isBlock: '0' }
  },

  /** Returns the members in the order in which they joined. */
  list: (call): CircleUserRel[] =>
    page(membersIn(call), call.input).map(({ circleId, userId, vest, createDate }) => {
      const { userName, avatarUrl } = authorOf(userId)
      return { id: `${circleId} ${userId}`, userId, userName, avatarUrl, vest, createDate: timeText(createDate) }
    }),
  count: (call): number => membersIn(call).length,
} satisfies Family

/** Returns the members that match the filters. If `isBlock` is set, returns nobody, because this backend has no blocked members. */
function membersIn({ input }: Call): Readonly<CircleMember>[] {
  const [vests, keyword, rule] = [input.texts('vests'), input.text('keyword').trim().toLowerCase(), input.number('rule')]
  if (input.number('isBlock')) return []
  const isAsked = ({ userId, vest }: Readonly<CircleMember>): boolean =>
    (!vests.length || vests.includes(vest)) && (rights[vest] & rule) === rule && authorOf(userId).userName.toLowerCase().includes(keyword)
  return membersOf(circleOf(input.text('id')).id).filter(isAsked).sort((one, other) => one.createDate - other.createDate)
}
