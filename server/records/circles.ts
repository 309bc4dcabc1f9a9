import type { PetitionState, PostRule, Vest } from '../../src/api/circle.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** A circle; posts also carry circles as their themes. */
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
  /** Its category, one of the topic groups. */
  groupId: string
  /** Seconds. */
  createDate: number
}

export interface CircleMember {
  circleId: string
  userId: string
  vest: Vest
  createDate: number
}

/** What somebody has asked of a circle; only their latest request counts. */
export interface CirclePetition {
  circleId: string
  userId: string
  status: PetitionState
  /** Why it was refused. */
  reason: string
  createDate: number
}

/** A post or an article that those who run a circle have pinned there, or hidden from it. */
export interface CircleVerdict {
  circleId: string
  /** The post or article. */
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

/** What those who run a circle have decided there, by the post or article. */
export function verdictsIn(circleId: string): Map<string, Readonly<CircleVerdict>> {
  return new Map(verdictsOf(circleId).map((verdict) => [verdict.bizId, verdict]))
}

export function vestIn(circleId: string, userId = ''): Vest | undefined {
  return circleMembers.get(`${circleId} ${userId}`)?.vest
}

/** The owner and the administrators run a circle. */
export function runsCircle(circleId: string, userId: string): boolean {
  const vest = vestIn(circleId, userId)
  return vest === '圈主' || vest === '管理员'
}

/** Some circles take posts of their members alone. */
export function mayPostIn(circleId: string, userId: string): boolean {
  return circles.get(circleId)?.noteRule !== '1' || !!vestIn(circleId, userId)
}

export function circlesNamed(ids: readonly string[]): { id: string; circleName: string }[] {
  return ids.flatMap((id) => circles.get(id) ?? []).map(({ id, circleName }) => ({ id, circleName }))
}
