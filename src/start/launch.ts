import { appEvents, joinWindows } from '@/appEvents'
import { reportDevice } from '@/api/user'
import { SCHEME, storageKey } from '@/config'
import { onNextPerson } from '@/composables/onNextPerson'
import { watchKeyboard } from '@/platform/keyboard'
import { closeLayers } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { onNetworkChange } from '@/platform/network'
import { notificationEvents, notify, watchNotifications } from '@/platform/notifications'
import { readyPlayers } from '@/platform/players'
import { pushEvents, watchPush } from '@/platform/push'
import { clearLaunchArgument, hasConsent, lockPortrait, readLaunchArgument, setBadge } from '@/platform/runtime'
import { firstFailure, get, onChange } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { watchTextSize } from '@/platform/textSize'
import { useCartStore } from '@/store/modules/cart'
import { useSystemStore } from '@/store/modules/system'
import { followSession, useUserStore } from '@/store/modules/user'
import { onSessionExpired } from '@/utils/ajax'
import { delay, whenIdle } from '@/utils/delay'
import { getClientInfo } from '@/utils/device'
import { forgetReplies } from '@/utils/keptReplies'
import { jumpTo } from '@/utils/navigation'
import { handlePush, type PushPayload } from './handlePush'

/** Runs once when the app starts. `onOpened` is called when the user taps a notification. */
export function launch(onOpened: () => void): void {
  const user = useUserStore()
  onSessionExpired(() => user.logout())
  followSession(() => () => void forgetReplies())
  // An open sheet can contain what the previous user has typed.
  onNextPerson(closeLayers)
  joinWindows()
  lockPortrait()
  watchKeyboard()
  watchTextSize()
  readyPlayers()

  if (get(storageKey.token)) user.initUser().catch(logged('The stored session'))
  whenIdle().then(useSystemStore().initSystem).catch(logged('The server settings'))
  const { initCart } = useCartStore()
  initCart()
  onChange(storageKey.cart, initCart)

  onNetworkChange((type) => type !== 'none' && appEvents.emit('answered'))
  watchPush()
  pushEvents.on('receive', ({ title, content, extras }) => {
    if (document.hidden) void notify({ title, text: content, payload: JSON.parse(extras) as PushPayload })
  })
  const open = (payload: PushPayload) => {
    onOpened()
    void handlePush(payload)
  }
  pushEvents.on('click', ({ extras }) => open(JSON.parse(extras) as PushPayload))
  notificationEvents.on('click', (payload) => open(payload as PushPayload))
  watchNotifications()

  void reportStart()
  void connectChats()
  void firstFailure.then(explainStorage)
  followForeground()
}

const logged = (what: string) => (reason: unknown) => console.warn(`${what} could not be read`, reason)

/** Sends data about the phone to the server. On Android, only does this if the user has accepted the terms on personal data. */
async function reportStart(): Promise<void> {
  if (systemInfo.platform !== 'ios' && !hasConsent()) return
  await delay(1000)
  const { clientid } = await getClientInfo()
  await reportDevice({ ...systemInfo, pushId: clientid, event: 'start' })
}

/** Starts the chat client a moment after the app, unless a page has already started the client. */
async function connectChats(): Promise<void> {
  await delay(1000)
  await whenIdle()
  const { useChatStore } = await import('@/store/modules/chat')
  useChatStore()
}

/** Tells the user that the phone can't store data. Waits first, so that this toast doesn't replace a message about the login. */
async function explainStorage(): Promise<void> {
  await delay(2000)
  toast('手机存储已满或不可用\n登录状态和草稿只保留到关闭应用', { duration: 4000 })
}

function followForeground(): void {
  const change = () => {
    if (document.hidden) return appEvents.emit('appHide')
    void openLaunchAddress()
    setBadge(0)
    appEvents.emit('appShow')
  }
  document.addEventListener('visibilitychange', change)
  change()
}

/** If another app has opened this app with a link, opens the page to which the link leads. */
async function openLaunchAddress(): Promise<void> {
  await delay(500)
  const start = `${SCHEME}://`
  const address = readLaunchArgument()
  if (!address.startsWith(start)) return
  clearLaunchArgument()
  await delay(500)
  jumpTo('/' + address.slice(start.length))
}
