import type { JoinUserApply } from '../../../src/api/circleMember.ts'
import { meant, page, refuse, refuseUnless, type Call, type Family, type Input } from '../../family.ts'
import { articlesIn, idOf, postsIn } from '../../records/circleFeed.ts'
import { circleFor, enterCircle, foundCircle, openPetitionOf } from '../../records/circleRights.ts'
import { circleMembers, circlePetitions, circles, circleVerdicts, runsCircle, type CircleMember, type CirclePetition, type CircleVerdict } from '../../records/circles.ts'
import { topicGroups } from '../../records/topics.ts'
import { authorOf } from '../../records/users.ts'
import { now, timeText } from '../../times.ts'

const longest = { brief: 140, nickName: 5 }

export default {
  add({ input, userId }): string {
    const { id: groupId } = topicGroups.get(input.text('groupId')) ?? refuse('请选择圈子分类')
    return foundCircle({ circleName: input.text('name'), coverImage: input.text('coverImage'), brief: input.text('brief'), groupId, userId }).id
  },
  /** Changes a circle. Fields that are missing in the request keep their values. */
  update({ input, userId }): void {
    const circle = circleFor('manager', input.text('id'), userId)
    const [brief, nickName] = [input.text('brief', circle.brief), input.text('nickName', circle.nickName)]
    refuseUnless([...brief].length <= longest.brief, `圈子简介最多${longest.brief}个字`)
    refuseUnless([...nickName].length <= longest.nickName, `圈友昵称最多${longest.nickName}个字`)
    circles.put({ ...circle, brief, nickName, coverImage: input.text('coverImage', circle.coverImage), bgImage: input.text('bgImage', circle.bgImage) })
  },
  updateJoinType({ input, userId }): void {
    circles.put({ ...circleFor('manager', input.text('circleId'), userId), isJoinAuth: input.number('isJoinAuth') ? '1' : '0' })
  },
  upNoteRule({ input, userId }): void {
    circles.put({ ...circleFor('manager', input.text('circleId'), userId), noteRule: input.text('state') === '1' ? '1' : '2' })
  },

  uoTop({ input, userId }): void {
    const verdict = itemIn(input, userId)
    if (input.number('status')) circleVerdicts.put(verdict)
    else circleVerdicts.remove(`${verdict.circleId} ${verdict.bizId}`)
  },
  reject: ({ input, userId }): void => void circleVerdicts.put({ ...itemIn(input, userId), isHidden: true, message: input.text('message') }),

  joinUserApplyCount: (call): number => petitionsFor(call).length,
  joinUserApplyList: (call): JoinUserApply[] =>
    page(petitionsFor(call), call.input).map(({ circleId, userId, status, createDate }) => {
      const { userName, avatarUrl } = authorOf(userId)
      return { userId, userName, avatarUrl, circleId, circleName: circles.get(circleId)?.circleName ?? '', status, createDate: timeText(createDate) }
    }),
  allowUserJoin({ input, userId }): void {
    const petition = petitionIn(input, userId)
    enterCircle(petition.circleId, petition.userId)
  },
  rejectUserJoin: ({ input, userId }): void => void circlePetitions.put({ ...petitionIn(input, userId), status: 2, reason: input.text('reason') }),

  /** Administrators can remove ordinary members. The owner can remove administrators, too. */
  delUser({ input, userId }): void {
    const circle = circleFor('manager', input.text('circleId'), userId)
    const member = memberIn(input)
    refuseUnless(member.vest === '成员' || (circle.userId === userId && member.userId !== userId), '不能移除圈主和管理员')
    circleMembers.remove(`${member.circleId} ${member.userId}`)
  },
  setUserAdmin({ input, userId }): void {
    circleFor('owner', input.text('circleId'), userId)
    circleMembers.put({ ...ordinaryOrAdmin(input), vest: '管理员' })
  },
  cancelUserAdmin({ input, userId }): void {
    circleFor('owner', input.text('circleId'), userId)
    circleMembers.put({ ...ordinaryOrAdmin(input), vest: '成员' })
  },
  /** Only checks the user's rights: this backend has no blocked members. */
  cancelUserBlock: ({ input, userId }): void => void circleFor('manager', input.text('circleId'), userId),
} satisfies Family

/** Returns a new record that pins a post or an article in a circle. Refuses users who are neither the owner nor an administrator. */
function itemIn(input: Input, userId: string): CircleVerdict {
  const [{ id: circleId }, bizId] = [circleFor('manager', input.text('circleId'), userId), input.text('bizId')]
  refuseUnless([...postsIn(circleId), ...articlesIn(circleId)].some((entry) => idOf(entry) === bizId), '该帖子已不在圈子中')
  return { circleId, bizId, isHidden: false, message: '', createDate: now() }
}

/**
 * Returns the requests to join a circle. New requests come first. If `circleId` is empty, returns the requests for all circles that the user
 * manages.
 */
function petitionsFor({ input, userId }: Call): Readonly<CirclePetition>[] {
  const [circleId, status] = [input.text('circleId'), input.text('status')]
  if (circleId) circleFor('manager', circleId, userId)
  const isAsked = (petition: Readonly<CirclePetition>): boolean => (circleId ? petition.circleId === circleId : runsCircle(petition.circleId, userId))
  return circlePetitions.all().filter((petition) => isAsked(petition) && (!status || petition.status === Number(status))).reverse()
}

function petitionIn(input: Input, userId: string): Readonly<CirclePetition> {
  const { id } = circleFor('manager', input.text('circleId'), userId)
  return openPetitionOf(id, input.text('userId')) ?? refuse('该申请已处理')
}

function memberIn(input: Input): Readonly<CircleMember> {
  return circleMembers.get(`${input.text('circleId')} ${input.text('userId')}`) ?? refuse('该用户已不在圈子中')
}

const ordinaryOrAdmin = (input: Input): Readonly<CircleMember> => meant(memberIn(input), ({ vest }) => vest !== '圈主', '不能改变圈主的身份')
