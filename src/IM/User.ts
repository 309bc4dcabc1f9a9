import type { UserProfile, UserRow } from '@/api/user'

/** A user as shown in chats. All fields but the id may be missing until the record is loaded. */
export type User = Pick<UserRow, 'userId'> &
  Partial<Pick<UserProfile, 'userNum' | 'userName' | 'avatarUrl' | 'pendent' | 'profiles' | 'mobile' | 'sex' | 'province' | 'city'>>

export function origin2Ins({ userId, userNum, userName, avatarUrl, pendent, profiles, mobile, sex, province, city }: User): User {
  return { userId, userNum, userName, avatarUrl, pendent, profiles, mobile, sex, province, city }
}
