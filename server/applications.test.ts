// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { applications, review, underReview } from './records/applications.ts'
import { isOpen, shops } from './records/shops.ts'
import { newUser, users } from './records/users.ts'
import { change } from './tables.ts'
import { testTables } from './testBackend.ts'
import { now } from './times.ts'

testTables()

test('applications for certification and for a shop are approved after a minute', () => {
  const { userId } = change(() => users.put(newUser({ userName: '周敏', avatarUrl: '/a.jpg' })))
  const words = { authType: 1, name: '', link: '', address: '', truename: '周敏', mobile: '1', email: '', authDesc: '' }
  change(() => applications.put({ ...words, userId, createDate: now(), isAuth: underReview, reason: '' }))
  const known = { shopName: '周敏的店', shopLogo: '/a.jpg', intro: '', tel: '', province: '', city: '', area: '', pcaCode: '', shopAddress: '', shopLng: 0, shopLat: 0 }
  const shop = change(() => shops.put({ ...known, id: '1', userId, shopStatus: -1, failMessage: '', starCount: 0, createDate: now(), shopPhotosList: [] }))
  const look = () => {
    change(() => review(userId))
    return { isAuth: applications.get(userId)?.isAuth, approve: users.get(userId)?.approve, isShopOpen: isOpen(shop) }
  }
  expect(look()).toEqual({ isAuth: underReview, approve: 0, isShopOpen: false })
  vi.setSystemTime(Date.now() + 61_000)
  expect(look()).toEqual({ isAuth: 1, approve: 1, isShopOpen: true })
  vi.useRealTimers()
})
