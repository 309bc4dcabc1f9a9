import { defineStore } from 'pinia'
import { computed, ref, watch, type Ref } from 'vue'
import { appEvents } from '@/appEvents'
import { getUnread, type UnreadCount } from '@/api/notice'
import { getMyPets, type PetInfo } from '@/api/pet'
import { isSet, type Flag } from '@/api/records'
import type { ShopInfo } from '@/api/shop'
import * as account from '@/api/user'
import type { SignState, UserInfo } from '@/api/user'
import { storageKey } from '@/config'
import { stillHere } from '@/platform/layers'
import { get, onChange, set } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { bindAlias, getClientInfo, unbindAlias } from '@/utils/device'
import { jumpTo } from '@/utils/navigation'
import { currentToken } from '@/utils/ajax'
import { openLogin, withoutSession } from '@/utils/openLogin'

interface Session {
  token: string
  userInfo: UserInfo
  shopInfo?: ShopInfo
}

/** A link that the server configured. */
interface Link {
  url: string
  /** How it opens: 0 a page, 1 outside the app, 2 in the web-page viewer. */
  type?: number | string
  /** Only for people who are logged in. */
  isAuth?: Flag
}

const nothingUnread: UnreadCount = { praiseCount: 0, commentCount: 0, fansCount: 0 }

/**
 * The session: who is logged in and what belongs to them. It starts and ends nowhere else, and always at one moment
 * here and in the phone's storage, where requests find their token. The request layer drops replies to an ended session.
 */
export const useUserStore = defineStore('user', () => {
  const token = ref('')
  const user = ref<UserInfo>()
  const shopInfo = ref<ShopInfo>()
  const pets = ref<PetInfo[]>([])
  const sign = ref<Partial<SignState>>({})
  const unread = ref(nothingUnread)

  const userInfo = computed<Partial<UserInfo>>(() => user.value ?? {})
  const userId = computed(() => user.value?.userId ?? '')
  const isLogin = computed(() => Boolean(user.value?.userName && user.value.avatarUrl))

  /** Brings the kept session back at once, then asks the server what has changed. */
  async function initUser() {
    const kept = currentToken()
    if (!kept) throw new Error('缓存中暂无登录对象')
    holdKept(kept)
    fetchCounters()
    return { token: kept, ...(await fetchUserInfo()) }
  }

  async function login(session: Session) {
    if (!session.userInfo.userId) throw new Error('userId不能为空')
    leave()
    const isKept = keep(session)
    hold(session)
    introducePhone()
    fetchCounters()
    await isKept
    return session
  }

  async function logout() {
    // Sent first, while the storage still holds the token that it ends. Whether the server answers changes nothing.
    if (token.value) account.logout().catch(() => {})
    leave()
    await keep({})
  }

  /** Another window of this browser decides for all of them: requests find their token where it has just written. */
  onChange(storageKey.token, () => {
    const kept = currentToken()
    if (kept === token.value) return
    forget()
    if (kept) void initUser()
  })
  for (const key of [storageKey.sessionUserInfo, storageKey.sessionShopInfo]) {
    onChange(key, () => {
      if (token.value && currentToken() === token.value) holdKept(token.value)
    })
  }

  appEvents.on('changed', ({ kind }) => token.value && ['pet', 'userSign'].includes(kind) && fetchCounters())
  appEvents.on('notices_read', () => void fetchUnread().catch(() => {}))

  function leave() {
    if (userId.value) unbindAlias(userId.value)
    forget()
  }

  function forget() {
    hold({})
    pets.value = []
    sign.value = {}
    unread.value = nothingUnread
  }

  function hold(session: Partial<Session>) {
    token.value = session.token ?? ''
    user.value = session.userInfo
    shopInfo.value = session.shopInfo ?? undefined
  }

  function holdKept(token: string) {
    hold({ token, userInfo: get(storageKey.sessionUserInfo), shopInfo: get(storageKey.sessionShopInfo) })
  }

  /** Tells the server and the push service who uses this phone. */
  async function introducePhone() {
    const introduced = token.value
    try {
      const { clientid } = await getClientInfo()
      if (token.value !== introduced) return
      bindAlias(userId.value)
      await account.reportDevice({ ...systemInfo, pushId: clientid, event: 'login' })
    } catch (error) {
      console.error('This phone was not reported', error)
    }
  }

  /** In the background: pages ask again when they show these. */
  function fetchCounters() {
    Promise.allSettled([fetchUnread(), fetchSign(), fetchPets()])
  }

  /** What came or was changed while an answer was on its way doesn't give way to it: then this asks once more. */
  async function answerNewerThan<Answer>(held: Ref<unknown>, ask: () => Promise<Answer>): Promise<Answer> {
    const before = held.value
    const answer = await ask()
    return held.value === before ? answer : answerNewerThan(held, ask)
  }

  async function fetchUserInfo() {
    const reply = await answerNewerThan(user, account.getUserInfo)
    if (!reply?.userInfo?.userId) throw new Error('The server names no user')
    user.value = reply.userInfo
    shopInfo.value = reply.shopInfo ?? undefined
    await Promise.all([set(storageKey.sessionUserInfo, reply.userInfo), set(storageKey.sessionShopInfo, reply.shopInfo)])
    return reply
  }

  async function fetchUnread() {
    const counts = await answerNewerThan(unread, getUnread)
    mixUnread({ ...nothingUnread, ...counts })
    return counts
  }

  async function fetchSign() {
    return (sign.value = await answerNewerThan(sign, account.isSign))
  }

  /** Of two questions the later one knows what has changed between them. */
  let petsOnTheirWay: Promise<PetInfo[]> | undefined
  async function fetchPets() {
    const asked = (petsOnTheirWay = getMyPets())
    const list = await asked
    if (asked === petsOnTheirWay) pets.value = list
    return list
  }

  async function signIn() {
    const reply = await account.sign()
    sign.value = { ...sign.value, sign: true }
    return reply
  }

  function mixUnread(counts: Partial<UnreadCount>) {
    unread.value = { ...unread.value, ...counts }
  }

  /** Changes some fields of the user, here and on the phone. */
  function mixUser(fields: Partial<UserInfo>) {
    if (!user.value) return
    user.value = { ...user.value, ...fields }
    set(storageKey.sessionUserInfo, user.value)
  }

  function setCanNumber(grams: number) {
    mixUser({ canNumber: grams })
  }

  function updateShopInfo(shop?: ShopInfo) {
    shopInfo.value = shop
    set(storageKey.sessionShopInfo, shop)
  }

  function updatePets(list: PetInfo[]) {
    pets.value = list
  }

  /** Stops whoever calls it without being logged in, and opens the login page. */
  function loginGuard() {
    if (isLogin.value) return
    openLogin()
    throw withoutSession('请登录')
  }

  function authJump({ url, type }: Link) {
    if (isLogin.value) jumpTo(url, type)
    else openLogin()
  }

  async function jumpWith({ isAuth, url, type }: Link) {
    if (isSet(isAuth)) loginGuard()
    const isHere = stillHere()
    const temporary = url.includes('${temp_token}') ? await account.getTempToken() : ''
    if (isHere()) jumpTo(url.replaceAll('${token}', encodeURIComponent(token.value)).replaceAll('${temp_token}', encodeURIComponent(temporary)), type)
  }

  return {
    token, userInfo, userId, isLogin, shopInfo, pets, sign, unread,
    initUser, login, logout, fetchUserInfo, fetchUnread, fetchSign, fetchPets, signIn,
    mixUnread, mixUser, setCanNumber, updateShopInfo, updatePets,
    loginGuard, authJump, jumpWith,
  }
})

/**
 * For what belongs to a person and is kept elsewhere: `start` runs for the running session and each later one, and what
 * it gives back runs the moment that session ends.
 */
export function followSession(start: (userId: string) => (() => void) | void): void {
  const user = useUserStore()
  watch(
    () => user.userId,
    (userId, _before, onEnd) => {
      const end = userId && start(userId)
      if (end) onEnd(end)
    },
    { immediate: true, flush: 'sync' },
  )
}

/** Writes a session's keys, or removes them, at one moment, so that none of an earlier session can remain. */
function keep({ token, userInfo, shopInfo }: Partial<Session>) {
  return Promise.all([
    set(storageKey.token, token),
    set(storageKey.sessionUserInfo, userInfo),
    set(storageKey.sessionShopInfo, shopInfo),
    set(storageKey.userId, userInfo?.userId),
  ])
}
