import { appVersion } from '@/config'
import { copyText } from '@/platform/clipboard'
import type { MapPoint, Place, PlaceWishes, ShownPlace } from '@/platform/location'
import { readNetworkType, type NetworkType } from '@/platform/network'
import { toast } from '@/platform/notices'
import { areNotificationsEnabled } from '@/platform/notifications'
import { bindPushAlias, readPushClient, unbindPushAlias } from '@/platform/push'
import { installPackage, isInstalled, restart, type OtherApp } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'
import { vibrate } from '@/platform/vibration'
import type { Permission } from './permission'
import { reasonOf } from './reasonOf'

/** This module gives pages access to the phone: location, permissions, notifications, clipboard and so on. */

const isIos = systemInfo.platform === 'ios'

/** The error message if the user has refused a permission permanently. */
export const forbidden = '用户禁止了授权'

/** Asks the user for a permission and rejects if it is refused. Does nothing on iOS, where the system asks by itself. */
export async function checkPermission(permission: Permission): Promise<void> {
  if (isIos) return
  const { requestAndroidPermission } = await import('./permission')
  const answer = await requestAndroidPermission(permission)
  if (answer === 0) throw new Error('用户放弃了授权')
  if (answer === -1) throw new Error(forbidden)
}

export async function getLocation(): Promise<MapPoint> {
  return (await import('@/platform/location')).readPosition()
}

/** Lets the user pick a place. Rejects with "已取消" if the user closes the picker. */
export async function chooseLocation(wishes: PlaceWishes = {}): Promise<Place> {
  await checkPermission('android.permission.ACCESS_COARSE_LOCATION').catch((error: unknown) => {
    // After a permanent refusal the phone shows no permission prompt any more, so the app explains where to allow the location.
    if (reasonOf(error) === forbidden) void authLocation()
    throw error
  })
  return (await import('@/platform/location')).pickPlace(wishes)
}

export async function openMap({ latitude, longitude, scale = 18, address }: ShownPlace): Promise<void> {
  return (await import('@/platform/location')).showPlace({ latitude, longitude, scale, address })
}

/** Asks the user to allow the location or to turn it on, and then explains where to find this setting. */
export async function authLocation(): Promise<void> {
  const { offerLocationSettings } = await import('./permission')
  void offerLocationSettings()
}

export async function getClientInfo(): Promise<{ clientid: string }> {
  return { clientid: await readPushClient() }
}

/** Makes this phone receive the push messages for an alias. The alias is the user's id. */
export const bindAlias = (alias: string) => bindPushAlias(alias)
export const unbindAlias = (alias: string) => unbindPushAlias(alias)

export const getVersion = () => Promise.resolve(appVersion)

/** Returns whether `candidate` is a later version than `reference`. A missing number counts as 0, so "1.2" and "1.2.0" are equal. */
export function compareVer(candidate: string, reference: string): boolean {
  const [later, earlier] = [candidate.split('.'), reference.split('.')]
  for (let place = 0; place < Math.max(later.length, earlier.length); place++) {
    const difference = parseInt(later[place] ?? '0') - parseInt(earlier[place] ?? '0')
    if (difference) return difference > 0
  }
  return false
}

/** Installs an app package. A browser only saves the package. If the path ends in ".1", this end is replaced with ".apk". */
export function install(path: string): Promise<void> {
  return installPackage(path.replace(/\.1$/, '.apk'))
}

export const appRestart = restart
export const appPlatform = () => (isIos ? 'iOS' : 'Android')

export function existApp(app: OtherApp): boolean {
  return isInstalled(app)
}
existApp.map = {
  weixin: { pname: 'com.tencent.mm', action: 'weixin://' },
  qq: { pname: 'com.tencent.mobileqq', action: 'mqq://' },
}

/** Tells a user without a network which setting to check: in a toast on iOS, and in a dialog on other phones. */
export async function openAppSetting(): Promise<void> {
  if (isIos) toast('暂无网络连接\n请您检查是否系统设置=>蜂窝移动网络\n中是否允许Lumeko使用蜂窝移动网络的流量')
  else (await import('@/platform/settingsScreens')).openSettings('network')
}

export const getNotificationsEnabled = areNotificationsEnabled

export async function openNotificationsSetting(): Promise<void> {
  const { openSettings } = await import('@/platform/settingsScreens')
  openSettings('notifications')
}

/** Asks the user to allow messages of a mini-program. `templates` contains their template ids. */
export async function requestSubscribeMessage(templates: string[]) {
  return (await import('@/platform/miniProgram')).askForMessages(templates)
}

export async function getNetworkType(): Promise<{ networkType: NetworkType }> {
  return { networkType: await readNetworkType() }
}

export async function copy(text: string): Promise<void> {
  try {
    await copyText(text)
    toast('已复制')
  } catch {
    toast('复制失败，请长按文字复制')
  }
}

export const vibrateLong = () => vibrate('long')
export const vibrateShort = () => vibrate('short')
