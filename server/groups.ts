import type { DynamicInfo } from '../src/api/dynamic.ts'
import type { UserGroup } from '../src/api/group.ts'
import { table } from './records.ts'

/** A group chat. */
export interface Group {
  id: string
  name: string
  avatar: string
  /** The owner, who is one of the members. */
  userId: string
  userIds: string[]
}

export const groups = table<Group>('userGroup', (group) => group.id)

export function groupRowOf({ id, name, avatar, userIds }: Readonly<Group>): UserGroup {
  return { id, name, avatar, userCount: userIds.length }
}

/** The group chat that a post is linked to. */
export function linkedGroup(id: string): DynamicInfo['dyRelGroup'] {
  const group = groups.get(id)
  return group && groupRowOf(group)
}
