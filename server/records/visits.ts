import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'

/** Somebody's latest look at a user's page, or at a question. */
interface Visit {
  userId: string
  visitorId: string
  /** Seconds. */
  createDate: number
}

export const visits = table<Visit>('visit', (visit) => `${visit.userId} ${visit.visitorId}`)

export const visitsTo = gathered(visits, (visit) => visit.userId)

/** Gives whether it is their first. Nobody knows guests again. */
export function noteVisit(userId: string, visitorId?: string): boolean {
  if (!visitorId) return true
  if (userId === visitorId) return false
  const id = `${userId} ${visitorId}`
  const isFirst = !visits.get(id)
  visits.remove(id)
  visits.put({ userId, visitorId, createDate: now() })
  return isFirst
}
