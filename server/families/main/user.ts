import type { ShopInfo } from '../../../src/api/shop.ts'
import type { UserInfo, UserProfile, UserRow } from '../../../src/api/user.ts'
import { phoneOf, takeProof, useCode } from '../../codes.ts'
import { page, refuse, refuseUnless, type Call, type Family } from '../../family.ts'
import { phoneBehind, userOfPhone } from '../../records/accounts.ts'
import { review } from '../../records/applications.ts'
import { complaints } from '../../records/complaints.ts'
import { petsOf } from '../../records/pets.ts'
import { userInfoOf } from '../../records/profiles.ts'
import { openSession } from '../../records/sessions.ts'
import { shopInfoBy } from '../../records/shops.ts'
import { authorOf, userOf, users, type User } from '../../records/users.ts'
import { madeBefore } from '../../repeats.ts'
import { allPendants } from '../../seed/gifts.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'

const longestName = 20
const temporary = 5 * 60

export default {
  getUserInfo({ userId }): { userInfo: UserInfo; tagList: unknown[]; shopInfo?: ShopInfo } {
    review(userId)
    return { userInfo: userInfoOf(userOf(userId)), tagList: [], shopInfo: shopInfoBy(userId) }
  },
  /** Changes nothing: this backend counts followers, likes and posts each time the user's data is read. */
  refreshUserInfo: ({ userId }): string => userId,

  /** Saves the profile, but not the phone number, because a new number has to be verified first. */
  saveUserInfo({ input, userId }): void {
    const user = userOf(userId)
    edit(userId, {
      userName: input.text('userName', user.userName),
      avatarUrl: input.text('avatarUrl', user.avatarUrl),
      sex: input.number('sex', user.sex),
      profiles: input.text('profiles', user.profiles),
      province: input.text('province', user.province),
      city: input.text('city', user.city),
      country: input.text('country', user.country),
      language: input.text('language', user.language),
      aliPayId: input.text('aliPayId', user.aliPayId),
      weixinPayId: input.text('weixinPayId', user.weixinPayId),
    })
  },
  upAvatar: ({ input, userId }): void => edit(userId, { avatarUrl: input.text('avatarUrl') }),
  upAvatarPendent({ input, userId }): void {
    const worn = userOf(userId)
    const pendent = input.text('pendentUrl', worn.pendent)
    refuseUnless(['', worn.pendent, ...allPendants.map(({ iconUrl }) => iconUrl)].includes(pendent), '该挂件已下架')
    edit(userId, { pendent, avatarUrl: input.text('avatarUrl', worn.avatarUrl) })
  },
  upUserName: ({ input, userId }): void => edit(userId, { userName: input.text('name') }),

  bindMobile({ input, userId }): void {
    const mobile = phoneOf(input)
    // If the response was lost, the user may send the same code again. It is valid only once, so it isn't checked if the number is already saved.
    if (userOf(userId).mobile === mobile) return
    useCode('bindMob', mobile, input.text('verCode'))
    bind(userId, mobile)
  },
  wxDecryptMobileBind({ input, userId }): string {
    const mobile = phoneBehind(input.text('encryptedData'))
    bind(userId, mobile)
    return mobile
  },
  bindMail: ({ input, userId }): void => edit(userId, { mail: takeProof(input.text('verToken')) ?? refuse('请先验证邮箱') }),

  /**
   * Returns a session token that is valid for five minutes. The app adds the token to links that contain "${temp_token}". The linked web
   * page can then send requests in the user's name.
   */
  myTempToken: ({ userId }): string => openSession(userId, temporary),
  /** Does nothing: this backend sends no push notifications. */
  reportDevice: (): void => {},

  /** Stores a complaint. Guests can complain, too, and the reported item may already be deleted. */
  complain({ input, visitorId }): string {
    const [type, describe] = [input.text('type'), input.longText('describe', 'post')]
    refuseUnless(type, '请选择投诉原因')
    refuseUnless(describe, '描述不能为空哦！')
    const told = {
      userId: visitorId, type, describe,
      businessType: input.text('businessType'), businessId: input.text('businessId'), phone: input.text('phone'),
      pictures: input.records('imageList').map((picture) => picture.text('mediaUrl')),
    }
    // Equal complaints from guests are all stored, because they may come from different people.
    const known = visitorId && madeBefore(complaints.all(), told)
    return (known || complaints.put({ ...told, id: newId(), createDate: now() })).id
  },

  getPortalUserInfo: profile,
  getUserVisitor: profile,

  searchUser({ input }): UserRow[] {
    const keyword = input.text('keyword').trim().toLowerCase()
    const isFound = (user: User): boolean => user.userName.toLowerCase().includes(keyword) || String(user.userNum) === keyword
    return page(users.all().filter(isFound), input).map((user) => authorOf(user.userId))
  },
} satisfies Family

function profile({ input, visitorId }: Call): UserProfile {
  const user = userOf(input.text('userId'))
  const { userNum, sex, profiles, province, city, charm, canNumber, attentionCount, fansCount, dynamicCount, praiseCount } = userInfoOf(user)
  return {
    ...authorOf(user.userId),
    userNum, sex, profiles, province, city, charm, canNumber, attentionCount, fansCount, dynamicCount, praiseCount,
    mobile: user.userId === visitorId ? user.mobile : '',
    bgImg: user.bgImg,
    petList: [...petsOf(user.userId)],
  }
}

function edit(userId: string, fields: Partial<User>): void {
  const user = users.put({ ...userOf(userId), ...fields })
  refuseUnless(user.userName.trim() && user.userName.length <= longestName, `昵称为1到${longestName}个字`)
  refuseUnless(user.avatarUrl, '头像不能为空')
}

function bind(userId: string, mobile: string): void {
  refuseUnless([undefined, userId].includes(userOfPhone(mobile)?.userId), '该手机号已绑定其他账号')
  edit(userId, { mobile })
}
