import { v4 as guid } from 'uuid'
import { get, set } from './storage'

/** Information about the phone. `deviceId` is a random id in the app's storage, so read it only after the stored values have been loaded. */
interface SystemInfo {
  readonly brand: string
  readonly model: string
  readonly platform: 'android' | 'ios'
  readonly system: string
  readonly deviceId: string
}

/** Settings that a native app or a test can define before the app starts. */
interface PhoneSettings {
  platform?: SystemInfo['platform']
  /** The package names of other apps that aren't installed. */
  missingApps?: string[]
  /** True if the app runs inside another app, as its mini program. */
  isMiniProgram?: boolean
}

declare global {
  var phoneSettings: PhoneSettings | undefined
}

export const settings: PhoneSettings = globalThis.phoneSettings ?? {}

const agent = navigator.userAgent
const isIphone = /iPhone|iPad/.test(agent)
const androidVersion = Number(/Android (\d+)/.exec(agent)?.[1] ?? 14)

export const systemInfo: SystemInfo = {
  brand: isIphone ? 'Apple' : 'Web',
  model: isIphone ? 'iPhone' : (/Android [\d.]+; ([^;)]+)/.exec(agent)?.[1] ?? 'browser'),
  platform: settings.platform ?? (isIphone ? 'ios' : 'android'),
  system: isIphone ? `iOS ${/OS ([\d_]+)/.exec(agent)?.[1]?.replaceAll('_', '.')}` : `Android ${androidVersion}`,
  get deviceId() {
    const kept = get<string>('phone.id')
    if (kept) return kept
    const id = guid()
    void set('phone.id', id)
    return id
  },
}

/** Returns whether this browser can make calls. iPhones in lockdown mode can't. */
export const canCall = () => 'RTCPeerConnection' in globalThis

/** The approximate API level of the Android version that the browser reports. If it reports none, the level of Android 14. */
export const sdkLevel = androidVersion + (androidVersion > 12 ? 20 : 19)

/** Returns the sizes of the screen in pixels. */
export function readScreen() {
  const styles = getComputedStyle(document.documentElement)
  const lengthOf = (name: string) => parseFloat(styles.getPropertyValue(name)) || 0
  return {
    statusBarHeight: lengthOf('--status-bar'),
    safeAreaBottom: lengthOf('--safe-bottom'),
    screenWidth: document.querySelector('.phone')?.clientWidth ?? window.innerWidth,
    screenHeight: window.innerHeight,
  }
}
