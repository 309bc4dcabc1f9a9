import { refuse, Refusal, refuseUnless } from '../family.ts'
import { madeBefore } from '../repeats.ts'
import { newGuid } from '../tables.ts'
import { now } from '../times.ts'
import { circleMembers, circlePetitions, circles, runsCircle, type Circle, type CirclePetition } from './circles.ts'

const refusals = { manager: '只有圈主和管理员可以操作', owner: '只有圈主可以操作' }

export function circleOf(id: string): Readonly<Circle> {
  return circles.get(id) ?? refuse('该圈子不存在')
}

/** Returns a circle. Throws a `Refusal` if the user doesn't have the role `part` there: "manager" is the owner or an administrator. */
export function circleFor(part: keyof typeof refusals, id: string, userId: string): Readonly<Circle> {
  const circle = circleOf(id)
  refuseUnless(part === 'owner' ? circle.userId === userId : runsCircle(id, userId), refusals[part])
  return circle
}

const longestName = 20

/** Creates a circle. At first, everybody may join and post there. */
export function foundCircle(told: Pick<Circle, 'circleName' | 'coverImage' | 'brief' | 'groupId' | 'userId'>): Readonly<Circle> {
  const circleName = told.circleName.trim()
  refuseUnless(circleName, '请输入名称')
  refuseUnless([...circleName].length <= longestName, `名称不能超过${longestName}个字`)
  const known = madeBefore(circles.all(), { ...told, circleName })
  if (known) return known
  if (circles.all().some((circle) => circle.circleName === circleName)) throw new Refusal('该名称已存在', '300001')
  const circle = circles.put({ ...told, id: newGuid(), circleName, bgImage: '', nickName: '', isJoinAuth: '0', noteRule: '2', createDate: now() })
  circleMembers.put({ circleId: circle.id, userId: circle.userId, vest: '圈主', createDate: circle.createDate })
  return circle
}

export function openPetitionOf(circleId: string, userId: string): Readonly<CirclePetition> | undefined {
  const petition = circlePetitions.get(`${circleId} ${userId}`)
  return petition?.status === 0 ? petition : undefined
}

/** Adds a user to a circle. If the user has an open request to join, marks the request as accepted. */
export function enterCircle(circleId: string, userId: string): void {
  if (!circleMembers.get(`${circleId} ${userId}`)) circleMembers.put({ circleId, userId, vest: '成员', createDate: now() })
  const petition = openPetitionOf(circleId, userId)
  if (petition) circlePetitions.put({ ...petition, status: 1 })
}
