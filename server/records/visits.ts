import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'

/** The latest visit of `visitorId` to a user's page. For a visit to a question, `userId` is the id of the question. */
interface Visit {
  userId: string
  visitorId: string
  /** Unix time in seconds. */
  createDate: number
}

export const visits = table<Visit>('visit', (visit) => `${visit.userId} ${visit.visitorId}`)

export const visitsTo = gathered(visits, (visit) => visit.userId)

/**
 * Notes a logged-in user's visit to another user's page or to a question. Returns true for the first visit, and for every visit of a guest,
 * because guests can't be recognised.
 */
export function noteVisit(userId: string, visitorId?: string): boolean {
  if (!visitorId) return true
  if (userId === visitorId) return false
  const id = `${userId} ${visitorId}`
  const isFirst = !visits.get(id)
  visits.remove(id)
  visits.put({ userId, visitorId, createDate: now() })
  return isFirst
}
