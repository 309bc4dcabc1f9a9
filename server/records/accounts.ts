import { createHash } from 'node:crypto'
import type { LoginReply } from '../../src/api/user.ts'
import { newcomerAvatars } from '../seed/pictures.ts'
import { table } from '../tables.ts'
import { hasOrdered } from './orders.ts'
import { dropUnprovenPassword } from './passwords.ts'
import { userInfoOf } from './profiles.ts'
import { closeSessionsOf, openSession } from './sessions.ts'
import { shopInfoBy } from './shops.ts'
import { newUser, users, type User } from './users.ts'

/** Connects a user with an account at another service, such as WeChat. */
interface Link {
  id: string
  userId: string
}

const links = table<Link>('link', (link) => link.id)

export function logIn(user: Readonly<User>): LoginReply {
  return { token: openSession(user.userId), userInfo: userInfoOf(user), hasOrder: hasOrdered(user.userId), shopInfo: shopInfoBy(user.userId) }
}

/**
 * Logs in a user who has proved to own the phone number. If the account's password was set without this proof, somebody else may know it, so
 * this function deletes the password and closes all sessions of the account.
 */
export function logInOwner(mobile: string): LoginReply {
  const user = userOfPhone(mobile) ?? takeIn({ mobile })
  if (dropUnprovenPassword(user.userId)) closeSessionsOf(user.userId)
  return logIn(user)
}

export function userOfPhone(mobile: string): Readonly<User> | undefined {
  return users.all().find((user) => user.mobile === mobile)
}

/** Returns the phone number for a token of one-tap login or WeChat. There is no real provider, so the number is computed from the token. */
export function phoneBehind(grant: string): string {
  const digits = parseInt(createHash('sha1').update(grant).digest('hex').slice(0, 8), 16) % 1e8
  return `199${String(digits).padStart(8, '0')}`
}

export function userOfLink(id: string): Readonly<User> {
  const known = users.get(links.get(id)?.userId ?? '')
  if (known) return known
  const user = takeIn({})
  links.put({ id, userId: user.userId })
  return user
}

/** Creates an account. It has a name and an avatar from the start, because the app treats a user without them as a guest. */
export function takeIn(known: Partial<User>): Readonly<User> {
  const user = newUser({ userName: '', avatarUrl: '', ...known })
  const avatarUrl = newcomerAvatars[user.userNum % newcomerAvatars.length] ?? newcomerAvatars[0]
  return users.put({ ...user, userName: `宠友${user.userNum}`, avatarUrl })
}
