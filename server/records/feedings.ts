import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

/** Somebody has fed a pet. */
export interface Feeding {
  id: string
  /** Who fed. */
  userId: string
  petId: string
  grams: number
  /** Seconds. */
  createDate: number
}

/** In the order of time. */
export const feedings = table<Feeding>('feeding', (feeding) => feeding.id)

export const feedingsOf = gathered(feedings, (feeding) => feeding.petId)
export const feedingsBy = gathered(feedings, (feeding) => feeding.userId)

/** Grams that a pet has received in all. */
export function foodOf(petId: string): number {
  return feedingsOf(petId).reduce((sum, { grams }) => sum + grams, 0)
}
