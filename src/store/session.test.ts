import 'fake-indexeddb/auto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { UserInfo } from '@/api/user'
import { appEvents } from '@/appEvents'
import { storageKey } from '@/config'
import { pages, startPages } from '@/platform/pageStack'
import * as storage from '@/platform/storage'
import { onSessionExpired } from '@/utils/ajax'
import { followSession, useUserStore } from './modules/user'

/** A request of the app. The test decides when and how the server responds. */
interface Call {
  path: string
  token: string
  reply(data: unknown, retCode?: string): Promise<void>
}
let calls: Call[]

const amy = { token: 'A', userInfo: { userId: 'amy', userName: 'Amy', avatarUrl: 'amy.webp', canNumber: 1 } as UserInfo }
const bob = { token: 'B', userInfo: { userId: 'bob', userName: 'Bob', avatarUrl: 'bob.webp', canNumber: 2 } as UserInfo }

beforeEach(async () => {
  calls = []
  vi.stubGlobal('fetch', (url: string, { headers }: { headers: { token: string } }) => {
    return new Promise<Response>((resolve) => {
      const reply = async (data: unknown, retCode = '000000') => {
        resolve(new Response(JSON.stringify({ retCode, retDesc: '', data })))
        await settled()
      }
      calls.push({ path: new URL(url).pathname.replace('/api/main', ''), token: headers.token, reply })
    })
  })
  if (!pages.length) startPages({ entry: 'pages/home/home', has: (route) => route !== '', load: () => ({}) })
  pages.splice(1)
  await Promise.all(Object.values(storageKey).map(storage.remove))
  restart()
})

/** Restarts the app. Only the data in the phone's storage remains. */
function restart() {
  setActivePinia(createPinia())
  const user = useUserStore()
  onSessionExpired(() => void user.logout())
  return user
}

const settled = () => new Promise((resolve) => setTimeout(resolve, 20))

/** Returns all requests for a path so far. */
async function asked(path: string): Promise<Call[]> {
  await settled()
  return calls.filter((call) => call.path === path)
}

async function answer(path: string, token: string, data: unknown, retCode?: string) {
  const waiting = (await asked(path)).filter((call) => call.token === token)
  expect(waiting).not.toEqual([])
  await Promise.all(waiting.map((call) => call.reply(data, retCode)))
}

/** Returns the session that the app would restore if it were killed now. */
async function onDisk(): Promise<unknown[]> {
  await settled()
  vi.resetModules()
  const disk = await import('@/platform/storage')
  await disk.load()
  return [storageKey.token, storageKey.sessionUserInfo, storageKey.sessionShopInfo, storageKey.userId].map((key) => disk.get(key))
}

test('the session survives a restart, even without a network', async () => {
  await useUserStore().login(amy)
  expect(await onDisk()).toEqual(['A', amy.userInfo, undefined, 'amy'])

  const user = restart()
  const restored = user.initUser()
  expect(user.isLogin).toBe(true)
  await answer('/user/getUserInfo', 'A', { userInfo: { ...amy.userInfo, canNumber: 9 }, shopInfo: { id: 'shop' } })
  expect(await restored).toMatchObject({ token: 'A', shopInfo: { id: 'shop' } })
  expect(user.userInfo.canNumber).toBe(9)
  const lost = Promise.allSettled([user.fetchUserInfo()])
  await answer('/user/getUserInfo', 'A', {})
  await lost
  expect(user.isLogin).toBe(true)

  await user.logout()
  await expect(restart().initUser()).rejects.toThrow('缓存中暂无登录对象')
})

test('an expired session opens one login page, however many requests fail', async () => {
  const user = useUserStore()
  await user.login(amy)
  const requests = Promise.allSettled([user.fetchUserInfo(), user.fetchUserInfo(), user.fetchUserInfo()])
  await answer('/user/getUserInfo', 'A', null, '12580')
  expect((await requests).map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected'])
  expect(await asked('/login/quit')).toHaveLength(1)
  await answer('/login/quit', 'A', null, '12580')
  expect(user.isLogin).toBe(false)
  const guest = Promise.allSettled([user.fetchSign()])
  await answer('/userSignRecord/isSign', '', null, '12580')
  await guest
  expect(pages.map(({ route }) => route)).toEqual(['pages/home/home', 'pages/login/login-yzm'])
})

test('follows a login or logout in another window', async () => {
  await storage.load()
  vi.resetModules()
  const elsewhere = await import('@/platform/storage')
  const user = useUserStore()
  await user.login(amy)
  user.updatePets([{ petId: '1' } as never])

  void elsewhere.set(storageKey.sessionUserInfo, bob.userInfo)
  await elsewhere.set(storageKey.token, 'B')
  await answer('/user/getUserInfo', 'B', { userInfo: bob.userInfo })
  expect(user).toMatchObject({ userId: 'bob', token: 'B', pets: [] })

  await elsewhere.remove(storageKey.token)
  await settled()
  expect(user).toMatchObject({ isLogin: false, token: '' })
  expect(await asked('/login/quit')).toEqual([])
})

test('ignores responses that belong to an ended session', async () => {
  const user = useUserStore()
  await user.login(amy)
  const late = Promise.allSettled([user.fetchUserInfo(), user.fetchSign()])
  await user.logout()
  await answer('/user/getUserInfo', 'A', { userInfo: amy.userInfo })
  expect(user.userId).toBe('')

  await user.login(bob)
  await answer('/sysMessage/userUnreadCount', 'A', { praiseCount: 7 })
  await answer('/userSignRecord/isSign', 'A', null, '12580')
  expect((await late).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  await answer('/userSignRecord/isSign', 'B', null)
  expect(user).toMatchObject({ userId: 'bob', token: 'B', unread: { praiseCount: 0 } })
  expect(user.sign).toEqual({})
  expect(pages).toHaveLength(1)
  expect(await onDisk()).toEqual(['B', bob.userInfo, undefined, 'bob'])
})

test('after quick logins and logouts, only the last session remains', async () => {
  const user = useUserStore()
  const steps = [user.login({ ...amy, shopInfo: { id: 'shop' } as never }), user.logout(), user.login(bob)]
  await Promise.all(steps)
  expect((await asked('/login/quit')).map(({ token }) => token)).toEqual(['A'])
  expect((await asked('/userSignRecord/isSign')).map(({ token }) => token)).toEqual(['A', 'B'])
  expect(await onDisk()).toEqual(['B', bob.userInfo, undefined, 'bob'])
  await Promise.all([user.login(amy), user.logout()])
  expect(await onDisk()).toEqual([undefined, undefined, undefined, undefined])
})

test('a refused request of a guest does not end the session that has started meanwhile', async () => {
  const user = useUserStore()
  const refused = Promise.allSettled([user.fetchSign()])
  const asGuest = await asked('/userSignRecord/isSign')
  await user.login(amy)
  await asGuest[0]?.reply(null, '12580')
  expect((await refused)[0]?.status).toBe('rejected')
  expect(user.isLogin).toBe(true)
  expect(pages).toHaveLength(1)
})

test('the data of a user is removed before the next user logs in', async () => {
  const log: string[] = []
  followSession((userId) => {
    log.push(`${userId} comes with ${storage.get<string>(storageKey.token)}`)
    return () => log.push(`${userId} goes`)
  })
  const user = useUserStore()
  await user.login(amy)
  user.updatePets([{ petId: '1' } as never])
  await user.login(bob)
  expect(user.pets).toEqual([])
  await user.logout()
  expect(log).toEqual(['amy comes with A', 'amy goes', 'bob comes with B', 'bob goes'])
})

test('a login works even if the phone cannot store it', async () => {
  const user = useUserStore()
  await expect(user.login({ token: 'A', userInfo: { ...amy.userInfo, userId: '' } })).rejects.toThrow('userId不能为空')
  expect(user.token).toBe('')

  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('The disk is full', 'QuotaExceededError')
  })
  await user.login(amy)
  expect(user.isLogin).toBe(true)
  expect(storage.get(storageKey.token)).toBe('A')
})

test('a link from the server opens with the tokens that it needs, and some links require a login', async () => {
  const user = useUserStore()
  const link = { url: '/pages/x?a=${token}&b=${temp_token}&c=${token}', isAuth: '1' } as const
  await expect(user.jumpWith(link)).rejects.toThrow('请登录')
  expect(await asked('/user/myTempToken')).toEqual([])
  pages.splice(1)

  await user.login(amy)
  const opened = user.jumpWith(link)
  await answer('/user/myTempToken', 'A', '$&')
  await opened
  expect(pages.at(-1)).toMatchObject({ route: 'pages/x', query: { a: 'A', b: '$&', c: 'A' } })
})

test('notices that came while the connection was lost are counted as soon as the app is connected again', async () => {
  const user = useUserStore()
  await user.login(amy)
  await answer('/sysMessage/userUnreadCount', 'A', {})
  appEvents.emit('im_login_success')
  await answer('/sysMessage/userUnreadCount', 'A', { praiseCount: 1 })
  expect(user.unread.praiseCount).toBe(1)
})

test('an older response does not overwrite newer counts or a newer balance', async () => {
  const user = useUserStore()
  const counts = user.fetchUnread()
  const [older] = await asked('/sysMessage/userUnreadCount')
  user.mixUnread({ commentCount: 0 })
  await older?.reply({ praiseCount: 2, commentCount: 5, fansCount: 0 })
  await (await asked('/sysMessage/userUnreadCount'))[1]?.reply({ praiseCount: 2, commentCount: 0, fansCount: 0 })
  await counts
  expect(user.unread).toEqual({ praiseCount: 2, commentCount: 0, fansCount: 0 })

  await user.login(amy)
  const own = user.fetchUserInfo()
  user.setCanNumber(0)
  await answer('/user/getUserInfo', 'A', { userInfo: amy.userInfo })
  expect(user.userInfo.canNumber).toBe(0)
  await answer('/user/getUserInfo', 'A', { userInfo: { ...amy.userInfo, canNumber: 5 } })
  await own
  expect(user.userInfo.canNumber).toBe(5)
})
