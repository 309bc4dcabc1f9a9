import { refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { users, type User } from './users.ts'

/** Who has invited a user. */
interface Invite {
  userId: string
  inviterId: string
  /** Seconds. */
  createDate: number
}

export const invites = table<Invite>('invite', ({ userId }) => userId)

/** Whoever gave somebody their code. */
export function inviterWith(code: string): Readonly<User> {
  return users.all().find(({ spreadCode }) => spreadCode === code.trim().toUpperCase()) ?? refuse('邀请码不存在')
}

export const invitedBy = gathered(invites, ({ inviterId }) => inviterId)
