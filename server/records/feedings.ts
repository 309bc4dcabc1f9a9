import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** Food that a user has given to a pet. */
export interface Feeding {
  id: string
  /** The user who has fed the pet. This can be the owner or anybody else. */
  userId: string
  petId: string
  grams: number
  /** Unix time in seconds. */
  createDate: number
}

/** Ordered by time, the oldest first. */
export const feedings = table<Feeding>('feeding', (feeding) => feeding.id)

export const feedingsOf = gathered(feedings, (feeding) => feeding.petId)
export const feedingsBy = gathered(feedings, (feeding) => feeding.userId)

/** Returns the total food that a pet has received, in grams. */
export function foodOf(petId: string): number {
  return feedingsOf(petId).reduce((sum, { grams }) => sum + grams, 0)
}
