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
import { locked } from '@/utils/locked'
import { openLogin, withoutSession } from '@/utils/openLogin'

interface Session {
  token: string
  userInfo: UserInfo
  shopInfo?: ShopInfo
}

interface Link {
  url: string
  /** Where the link opens. 0: as a page of the app. 1: outside the app. 2: in the app's viewer for web pages. */
  type?: number | string
  /** Set if only logged-in users may open the link. */
  isAuth?: Flag
}

const nothingUnread: UnreadCount = { praiseCount: 0, commentCount: 0, fansCount: 0 }

/**
 * The session: the logged-in user and their data. Requests read the token from the phone's storage, so the store changes memory and storage
 * at the same moment.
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

  /** Restores the stored session at once, then loads the current data from the server. */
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
    // The request needs the token, so the token is removed afterwards. Even a failed request logs the user out on this phone.
    if (token.value) account.logout().catch(() => {})
    leave()
    await keep({})
  }

  // All windows of a browser share the stored session, so this window follows logins, logouts and changes of the user's data in other windows.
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
  // The app doesn't receive signals about new notices while it isn't connected to the chat server. The lock prevents that requests pile up
  // if the server is slow and the connection is lost again and again.
  const countMissed = locked(fetchUnread)
  appEvents.on('im_login_success', () => void countMissed().catch(() => {}))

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

  /** Reports the login on this phone to the server and the push service. */
  async function introducePhone() {
    const introduced = token.value
    try {
      const { clientid } = await getClientInfo()
      if (token.value !== introduced) return
      bindAlias(userId.value)
      await account.reportDevice({ ...systemInfo, pushId: clientid, event: 'login' })
    } catch (error) {
      console.error('Could not report the login on this phone', error)
    }
  }

  /** Loads the unread counts, the daily sign-in and the pets in the background. Failures are ignored. */
  function fetchCounters() {
    Promise.allSettled([fetchUnread(), fetchSign(), fetchPets()])
  }

  /**
   * Sends a request. If `held` has changed while the request was running, sends the request again, because the response may be older than
   * the change.
   */
  async function answerNewerThan<Answer>(held: Ref<unknown>, ask: () => Promise<Answer>): Promise<Answer> {
    const before = held.value
    const answer = await ask()
    return held.value === before ? answer : answerNewerThan(held, ask)
  }

  async function fetchUserInfo() {
    const reply = await answerNewerThan(user, account.getUserInfo)
    if (!reply?.userInfo?.userId) throw new Error('The response contains no user')
    user.value = reply.userInfo
    shopInfo.value = reply.shopInfo ?? undefined
    await Promise.all([set(storageKey.sessionUserInfo, reply.userInfo), set(storageKey.sessionShopInfo, reply.shopInfo)])
    return reply
  }

  /** Loads the user's data in the background, for example because their balance of cans may have changed. Failures are ignored. */
  function reload() {
    if (token.value) fetchUserInfo().catch(() => {})
  }

  async function fetchUnread() {
    const counts = await answerNewerThan(unread, getUnread)
    mixUnread({ ...nothingUnread, ...counts })
    return counts
  }

  async function fetchSign() {
    return (sign.value = await answerNewerThan(sign, account.isSign))
  }

  /** The latest request for the user's pets. Responses to earlier requests are ignored, because they may be outdated. */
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

  /** Changes some fields of the user, in memory and in the storage. */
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

  /** Opens the login page and throws, unless a user with a name and an avatar is logged in. */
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
    initUser, login, logout, fetchUserInfo, reload, fetchUnread, fetchSign, fetchPets, signIn,
    mixUnread, mixUser, setCanNumber, updateShopInfo, updatePets,
    loginGuard, authJump, jumpWith,
  }
})

/**
 * Calls `start` when a session starts, and at once if a user is already logged in. If `start` returns a function, this function is called
 * when the session ends. Stores use this to load and remove the user's data.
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

/** Writes or removes all keys of a session at the same moment, so that nothing of an earlier session remains. */
function keep({ token, userInfo, shopInfo }: Partial<Session>) {
  return Promise.all([
    set(storageKey.token, token),
    set(storageKey.sessionUserInfo, userInfo),
    set(storageKey.sessionShopInfo, shopInfo),
    set(storageKey.userId, userInfo?.userId),
  ])
}
