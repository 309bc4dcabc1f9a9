import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { users, type User } from './users.ts'

interface Follow {
  id: string
  userId: string
  /** The id of a user if `toType` is 1, the id of a pet if `toType` is 2. */
  toId: string
  toType: number
  /** Unix time in seconds. */
  createDate: number
}

export const follows = table<Follow>('follow', (follow) => follow.id)

const byUser = gathered(follows, (follow) => `${follow.userId} ${follow.toType}`)
const byTarget = gathered(follows, (follow) => `${follow.toId} ${follow.toType}`)

export function followOf(userId: string | undefined, toId: string, toType = 1): Readonly<Follow> | undefined {
  return byUser(`${userId} ${toType}`).find((follow) => follow.toId === toId)
}

/** Returns a user's followers. The follow that was stored last comes first. */
export function fansOf(userId: string): Readonly<User>[] {
  return usersOf(byTarget(`${userId} 1`).map((follow) => follow.userId))
}

/** Returns the people whom a user follows. The follow that was stored last comes first. */
export function followedBy(userId?: string): Readonly<User>[] {
  return usersOf(byUser(`${userId} 1`).map((follow) => follow.toId))
}

function usersOf(ids: string[]): Readonly<User>[] {
  return ids.reverse().flatMap((id) => users.get(id) ?? [])
}
