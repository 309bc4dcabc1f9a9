import { v4 as guid } from 'uuid'
import { get, set } from './storage'

/** What the phone says about itself. `deviceId` can be read once the stored values are loaded, and never changes. */
interface SystemInfo {
  readonly brand: string
  readonly model: string
  readonly platform: 'android' | 'ios'
  readonly system: string
  readonly deviceId: string
}

/** What a shell or a test knows better than the browser; set before the app starts. */
interface PhoneSettings {
  platform?: SystemInfo['platform']
  /** Package names of other apps that are taken as not installed. */
  missingApps?: string[]
  /** The app runs inside another one, as its mini-program. */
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

/** No browser carries a call without this, and an iPhone in its lockdown mode hasn't got it. A shell with an engine of its own says so here, too. */
export const canCall = () => 'RTCPeerConnection' in globalThis

/** Android's API level. */
export const sdkLevel = androidVersion + (androidVersion > 12 ? 20 : 19)

/** In pixels. */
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
