import type { UserInfo } from '../src/api/user.ts'
import { follows } from './follows.ts'
import type { User } from './users.ts'

/** The user's own record, with everything counted that the server counts. */
export function userInfoOf(user: Readonly<User>): UserInfo {
  const { userId } = user
  return {
    ...user,
    attentionCount: follows.all().filter((follow) => follow.userId === userId && follow.toType === 1).length,
    fansCount: follows.all().filter((follow) => follow.toId === userId && follow.toType === 1).length,
    dynamicCount: 0,
    praiseCount: 0,
    starCount: 0,
    hasOrder: 0,
  }
}
