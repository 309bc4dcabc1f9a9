import { gathered } from './gathered.ts'
import { table } from './records.ts'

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
  noteRule: '1' | '2'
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
  vest: '圈主' | '管理员' | '成员'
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

export const membersOf = gathered(circleMembers, (member) => member.circleId)
export const circlesOf = gathered(circleMembers, (member) => member.userId)

/** Some circles take posts of their members alone. */
export function mayPostIn(circleId: string, userId: string): boolean {
  return circles.get(circleId)?.noteRule !== '1' || membersOf(circleId).some((member) => member.userId === userId)
}

export function circlesNamed(ids: readonly string[]): { id: string; circleName: string }[] {
  return ids.flatMap((id) => circles.get(id) ?? []).map(({ id, circleName }) => ({ id, circleName }))
}
