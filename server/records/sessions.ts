import { createHash, randomBytes } from 'node:crypto'
import { table } from '../tables.ts'
import { now } from '../times.ts'

/** `id` is the digest of the session's token, so that nobody can log in with a stolen copy of the database. */
interface Session {
  id: string
  userId: string
  /** Unix time in seconds. */
  endDate: number
}

const sessions = table<Session>('session', (session) => session.id)
const month = 30 * 24 * 3600

/** Opens a session and returns its token. */
export function openSession(userId: string, seconds = month): string {
  endWhere((session) => session.endDate < now())
  const token = randomBytes(24).toString('base64url')
  sessions.put({ id: digest(token), userId, endDate: now() + seconds })
  return token
}

export function userOfToken(token: string): string | undefined {
  const session = token ? sessions.get(digest(token)) : undefined
  return session && session.endDate > now() ? session.userId : undefined
}

export function closeSession(token: string): void {
  sessions.remove(digest(token))
}

export function closeSessionsOf(userId: string): void {
  endWhere((session) => session.userId === userId)
}

function endWhere(hasEnded: (session: Session) => boolean): void {
  for (const session of sessions.all().filter(hasEnded)) sessions.remove(session.id)
}

function digest(token: string): string {
  return createHash('sha256').update(token).digest('hex')
}
