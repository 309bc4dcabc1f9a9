import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'

/** Somebody's latest look at a user's page. */
interface Visit {
  userId: string
  visitorId: string
  /** Seconds. */
  createDate: number
}

export const visits = table<Visit>('visit', (visit) => `${visit.userId} ${visit.visitorId}`)

export const visitsTo = gathered(visits, (visit) => visit.userId)

export function noteVisit(userId: string, visitorId?: string): void {
  if (!visitorId || userId === visitorId) return
  visits.remove(`${userId} ${visitorId}`)
  visits.put({ userId, visitorId, createDate: now() })
}
