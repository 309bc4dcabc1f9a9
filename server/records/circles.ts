import type { PetitionState, PostRule, Vest } from '../../src/api/circle.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** A circle. Users write posts in a circle, or name the circle as a theme of a post. */
export interface Circle {
  id: string
  circleName: string
  coverImage: string
  bgImage: string
  brief: string
  /** The circle's own word for its members, such as "同学", or empty. */
  nickName: string
  isJoinAuth: '0' | '1'
  /** The users who may post: "1" members, "2" everybody. */
  noteRule: PostRule
  /** The owner. */
  userId: string
  /** The category of the circle: the id of a `TopicGroup`, or empty. */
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
  /** The reason if the request was refused, otherwise empty. */
  reason: string
  createDate: number
}

/** A post or an article that the owner or an administrator of a circle has pinned or hidden there. */
export interface CircleVerdict {
  circleId: string
  /** The id of the post or article. */
  bizId: string
  isHidden: boolean
  /** The reason if the post or article is hidden, otherwise empty. */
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

/** Returns the records of all pinned and hidden posts and articles of a circle, by the id of the post or article. */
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

/** Returns false if only members may post in the circle and the user isn't a member. */
export function mayPostIn(circleId: string, userId: string): boolean {
  return circles.get(circleId)?.noteRule !== '1' || !!vestIn(circleId, userId)
}

export function circlesNamed(ids: readonly string[]): { id: string; circleName: string }[] {
  return ids.flatMap((id) => circles.get(id) ?? []).map(({ id, circleName }) => ({ id, circleName }))
}
