import type { UserInfo, UserRow } from '../../src/api/user.ts'
import { refuse } from '../family.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'

type Counted = 'attentionCount' | 'fansCount' | 'dynamicCount' | 'praiseCount' | 'starCount' | 'hasOrder'

/** What is kept of a user. The counts of a `UserInfo` are counted when somebody asks for them. */
export interface User extends Omit<UserInfo, Counted> {
  /** Background of the user's page. */
  bgImg: string
  mail: string
  /** Seconds. */
  createDate: number
}

/** The customer service, with whom everybody may talk. */
export const serviceId = '000000000'

export const users = table<User>('user', (user) => user.userId)

/** A new user; what isn't given is empty. */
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

/** How records of every kind name their author. */
export function authorOf(userId: string): UserRow & Pick<User, 'pendent' | 'approve'> {
  const user = users.get(userId)
  return { userId, userName: user?.userName ?? '已注销用户', avatarUrl: user?.avatarUrl ?? '', pendent: user?.pendent ?? '', approve: user?.approve ?? 0 }
}
