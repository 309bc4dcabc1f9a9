import { refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'
import { userOf, users, type User } from './users.ts'

/** The invitation of a user by another user. Each user can have only one inviter. */
interface Invite {
  userId: string
  inviterId: string
  /** Unix time in seconds. */
  createDate: number
}

export const invites = table<Invite>('invite', ({ userId }) => userId)

export function inviterWith(code: string): Readonly<User> {
  return users.all().find(({ spreadCode }) => spreadCode === code.trim().toUpperCase()) ?? refuse('邀请码不存在')
}

export const invitedBy = gathered(invites, ({ inviterId }) => inviterId)

/** A user becomes certified after inviting this many others. */
const enough = 3

export function noteInvite(userId: string, inviterId: string, createDate = now()): void {
  invites.put({ userId, inviterId, createDate })
  if (invitedBy(inviterId).length >= enough) users.put({ ...userOf(inviterId), approve: 1 })
}
