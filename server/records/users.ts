import type { UserInfo, UserRow } from '../../src/api/user.ts'
import { refuse } from '../family.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'

type Counted = 'attentionCount' | 'fansCount' | 'dynamicCount' | 'praiseCount' | 'starCount' | 'hasOrder'

/** A stored user. The counts of a `UserInfo` are computed when the user's data is sent to the app. */
export interface User extends Omit<UserInfo, Counted> {
  /** The background picture of the user's page. */
  bgImg: string
  mail: string
  /** Unix time in seconds. */
  createDate: number
}

export const users = table<User>('user', (user) => user.userId)

/** Returns the data of a new user without storing it. Fields that `known` doesn't contain get a default value. */
export function newUser(known: Partial<User> & Pick<User, 'userName' | 'avatarUrl'>): User {
  const number = 100_001 + users.all().length
  return {
    userId: newId(),
    userNum: number,
    pendent: '',
    approve: 0,
    sex: 0,
    profiles: '',
    mobile: '',
    mail: '',
    charm: 0,
    canNumber: 0,
    spreadCode: number.toString(36).toUpperCase(),
    province: '',
    city: '',
    country: '',
    language: '',
    aliPayId: '',
    weixinPayId: '',
    bgImg: '',
    createDate: now(),
    ...known,
  }
}

export function userOf(userId: string): Readonly<User> {
  return users.get(userId) ?? refuse('该用户不存在')
}

/** Returns the data that is shown beside a user's posts and comments. An unknown user gets the name "已注销用户" (deleted user). */
export function authorOf(userId: string): UserRow & Pick<User, 'pendent' | 'approve'> {
  const user = users.get(userId)
  return { userId, userName: user?.userName ?? '已注销用户', avatarUrl: user?.avatarUrl ?? '', pendent: user?.pendent ?? '', approve: user?.approve ?? 0 }
}
