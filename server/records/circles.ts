import type { PetitionState, PostRule, Vest } from '../../src/api/circle.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** A circle. Posts are written in one, and can also name circles as their themes. */
export interface Circle {
  id: string
  circleName: string
  coverImage: string
  bgImage: string
  brief: string
  /** What its members are called. */
  nickName: string
  isJoinAuth: '0' | '1'
  /** Who may post: "1" members, "2" everybody. */
  noteRule: PostRule
  /** The owner. */
  userId: string
  /** Its category: the id of a topic group. */
  groupId: string
  /** Unix time in seconds. */
  createDate: number
}

export interface CircleMember {
  circleId: string
  userId: string
  vest: Vest
  createDate: number
}

/** A user's latest request to join a circle. */
export interface CirclePetition {
  circleId: string
  userId: string
  status: PetitionState
  /** Why it was refused. */
  reason: string
  createDate: number
}

/** A post or an article that the owner or an administrator has pinned in a circle, or hidden from it. */
export interface CircleVerdict {
  circleId: string
  /** The id of the post or article. */
  bizId: string
  isHidden: boolean
  /** Why it is hidden. */
  message: string
  createDate: number
}

export interface CircleSection {
  id: string
  circleId: string
  moduleName: string
  sortNo: number
}

export const circles = table<Circle>('circle', (circle) => circle.id)
export const circleMembers = table<CircleMember>('circleMember', (member) => `${member.circleId} ${member.userId}`)
export const circleSections = table<CircleSection>('circleSection', (section) => section.id)

export const circlePetitions = table<CirclePetition>('circlePetition', (petition) => `${petition.circleId} ${petition.userId}`)
export const circleVerdicts = table<CircleVerdict>('circleVerdict', (verdict) => `${verdict.circleId} ${verdict.bizId}`)

export const membersOf = gathered(circleMembers, (member) => member.circleId)
export const circlesOf = gathered(circleMembers, (member) => member.userId)
const verdictsOf = gathered(circleVerdicts, (verdict) => verdict.circleId)

/** Returns what is pinned or hidden in a circle, by the id of the post or article. */
export function verdictsIn(circleId: string): Map<string, Readonly<CircleVerdict>> {
  return new Map(verdictsOf(circleId).map((verdict) => [verdict.bizId, verdict]))
}

export function vestIn(circleId: string, userId = ''): Vest | undefined {
  return circleMembers.get(`${circleId} ${userId}`)?.vest
}

/** Returns true for the owner and the administrators of a circle. */
export function runsCircle(circleId: string, userId: string): boolean {
  const vest = vestIn(circleId, userId)
  return vest === '圈主' || vest === '管理员'
}

/** Returns false if the circle only accepts posts of its members and the user isn't one. */
export function mayPostIn(circleId: string, userId: string): boolean {
  return circles.get(circleId)?.noteRule !== '1' || !!vestIn(circleId, userId)
}

export function circlesNamed(ids: readonly string[]): { id: string; circleName: string }[] {
  return ids.flatMap((id) => circles.get(id) ?? []).map(({ id, circleName }) => ({ id, circleName }))
}
