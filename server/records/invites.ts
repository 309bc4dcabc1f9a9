import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** Who has invited a user. */
export interface Invite {
  userId: string
  inviterId: string
  /** Seconds. */
  createDate: number
}

export const invites = table<Invite>('invite', ({ userId }) => userId)

export const invitedBy = gathered(invites, ({ inviterId }) => inviterId)
