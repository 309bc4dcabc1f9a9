import type { CircleName, CircleRow, JoinedCircle, PostRule, SentCircle } from '../../../src/api/circle.ts'
import type { RecommendedCircle } from '../../../src/api/circleHot.ts'
import { page, Refusal, refuseUnless, type Family } from '../../family.ts'
import { articlesIn, postsIn } from '../../records/circleFeed.ts'
import { circleOf, enterCircle, foundCircle, openPetitionOf } from '../../records/circleRights.ts'
import { circleMembers, circlePetitions, circles, circlesOf, membersOf, vestIn, type Circle } from '../../records/circles.ts'
import { authorOf } from '../../records/users.ts'
import { now, timeText } from '../../times.ts'

const hotCount = 3
const shownMembers = 5
const shownPictures = 4

export default {
  list: ({ input }): CircleRow[] => page(circles.all(), input).map(rowOf),
  topHotList: ({ input }): CircleRow[] => hottest().slice(0, input.number('pageSize', hotCount)).map(rowOf),

  /** Recommends the most popular circles after the three that `topHotList` returns. */
  recList: ({ input, visitorId }): RecommendedCircle[] =>
    page(hottest().slice(hotCount), input).map(({ id, circleName }) => {
      const pictures = postsIn(id, visitorId).reverse().flatMap(({ media }) => media[0]?.smallUrl ?? [])
      return { id, circleName, joinCount: membersOf(id).length, imgList: pictures.slice(0, shownPictures) }
    }),

  listAll: ({ visitorId }): CircleName[] => circles.all().map(({ id, circleName }) => ({ id, circleName, citeCount: countOf(id, visitorId) })),

  /** Returns the circles that a user has joined. Newly joined circles come first. */
  userJoinList({ input }): JoinedCircle[] {
    return page(circlesOf(input.text('id')).toReversed(), input).map(({ circleId }) => {
      const circle = circleOf(circleId)
      const { circleName, coverImage, joinCount, userList } = rowOf(circle)
      return { circleId, circleName, coverImage, joinCount, userList, userId: circle.userId }
    })
  },

  detail({ input, visitorId }): SentCircle {
    const circle = circleOf(input.text('id'))
    const { id, bgImage, nickName, isJoinAuth, noteRule, userId, createDate } = circle
    return {
      ...rowOf(circle),
      bgImage, nickName, isJoinAuth, noteRule, userId, userName: authorOf(userId).userName, createDate: timeText(createDate),
      citeCount: countOf(id, visitorId),
      isJoin: vestIn(id, visitorId) ? '1' : '0',
    }
  },
  getNoteRule: ({ input }): PostRule => circleOf(input.text('id')).noteRule,

  add({ input, userId }): void {
    foundCircle({ circleName: input.text('circleName'), coverImage: input.text('coverImage'), brief: input.text('brief'), groupId: '', userId })
  },

  join({ input, userId }): void {
    const { id, isJoinAuth } = circleOf(input.text('id'))
    if (vestIn(id, userId)) return
    if (isJoinAuth !== '1') return enterCircle(id, userId)
    if (openPetitionOf(id, userId)) throw new Refusal('您已提交申请，待管理员审核', '300001')
    // Removes the old request first. Otherwise the new request would take the old place in the table and wouldn't be listed as the latest.
    circlePetitions.remove(`${id} ${userId}`)
    circlePetitions.put({ circleId: id, userId, status: 0, reason: '', createDate: now() })
  },
  cancelJoin({ input, userId }): void {
    const circle = circleOf(input.text('id'))
    refuseUnless(circle.userId !== userId, '圈主不能退出圈子')
    circleMembers.remove(`${circle.id} ${userId}`)
  },
} satisfies Family

function hottest(): Readonly<Circle>[] {
  return circles.all().toSorted((one, other) => membersOf(other.id).length - membersOf(one.id).length)
}

function countOf(circleId: string, visitorId?: string): number {
  return postsIn(circleId, visitorId).length + articlesIn(circleId, visitorId).length
}

function rowOf({ id, circleName, coverImage, brief }: Readonly<Circle>): CircleRow {
  const members = membersOf(id)
  const userList = members.slice(0, shownMembers).map((member) => ({ avatarUrl: authorOf(member.userId).avatarUrl }))
  return { id, circleName, coverImage, brief, joinCount: members.length, userList }
}
