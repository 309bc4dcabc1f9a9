import { appEvents } from '@/appEvents'
import { reportDevice } from '@/api/user'
import { SCHEME, storageKey } from '@/config'
import { watchKeyboard } from '@/platform/keyboard'
import { notificationEvents, notify } from '@/platform/notifications'
import { pushEvents, watchPush } from '@/platform/push'
import { clearLaunchArgument, hasConsent, lockPortrait, readLaunchArgument, setBadge } from '@/platform/runtime'
import { read } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { useSystemStore } from '@/store/modules/system'
import { useUserStore } from '@/store/modules/user'
import { onSessionExpired } from '@/utils/ajax'
import { delay, getClientInfo, jumpTo } from '@/utils/common'
import { handlePush, type PushPayload } from './handlePush'

/** What happens once, when the app starts. `onOpened` runs when the user comes through a notification. */
export function launch(onOpened: () => void): void {
  const user = useUserStore()
  onSessionExpired(() => user.logout())
  lockPortrait()
  watchKeyboard()

  const sessionIsBack = read(storageKey.token) ? user.initUser().catch(logged('The kept session')) : Promise.resolve()
  useSystemStore().initSystem().catch(logged('The server settings'))

  watchPush()
  pushEvents.on('receive', ({ title, content, extras }) => {
    if (document.hidden) notify({ title, text: content, payload: JSON.parse(extras) as PushPayload })
  })
  const open = (payload: PushPayload) => {
    onOpened()
    void handlePush(payload, sessionIsBack)
  }
  pushEvents.on('click', ({ extras }) => open(JSON.parse(extras) as PushPayload))
  notificationEvents.on('click', (payload) => open(payload as PushPayload))

  void reportStart()
  followForeground()
}

const logged = (what: string) => (reason: unknown) => console.warn(`${what} could not be read`, reason)

/** On Android the phone is reported only after the user has agreed to it. */
async function reportStart(): Promise<void> {
  if (systemInfo.platform !== 'ios' && !hasConsent()) return
  await delay(1000)
  const { clientid } = await getClientInfo()
  await reportDevice({ ...systemInfo, pushId: clientid, event: 'start' })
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

/** Another app may have opened this one at a page. */
async function openLaunchAddress(): Promise<void> {
  await delay(500)
  const start = `${SCHEME}://`
  const address = readLaunchArgument()
  if (!address.startsWith(start)) return
  clearLaunchArgument()
  await delay(500)
  jumpTo('/' + address.slice(start.length))
}
