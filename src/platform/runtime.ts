import { get, set } from './storage'
import { settings } from './system'

/** The app as the phone runs it: how it was started, what it may do to itself, and the other apps beside it. */

/** The address with which another app opened this one. A browser hands it over as `?launch=…` in front of the "#". */
export function readLaunchArgument(): string {
  return new URLSearchParams(location.search).get('launch') ?? ''
}

export function clearLaunchArgument(): void {
  history.replaceState(history.state, '', location.pathname + location.hash)
}

/** The number on the app's icon; 0 takes it away. */
export function setBadge(count: number): void {
  navigator.setAppBadge?.(count).catch(() => {})
}

/** The phone chooses letters that can be read on the colour. */
export function paintStatusBar(isDark: boolean): void {
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', isDark ? '#000000' : '#ffffff')
}

export function lockPortrait(): void {
  const orientation = screen.orientation as (ScreenOrientation & { lock?: (kind: string) => Promise<void> }) | undefined
  orientation?.lock?.('portrait').catch(() => {})
}

/**
 * Settles when the package is installed. A phone installs only what bears the signature of the installed app and
 * rejects anything else. A browser saves the package instead; the phone's installer checks it when the user opens it.
 */
export async function installPackage(path: string): Promise<void> {
  const { saveToAlbum } = await import('./album')
  await saveToAlbum(path)
}

/** Begins again at the entry page. */
export function restart(): void {
  history.replaceState(null, '', location.pathname)
  location.reload()
}

/** A browser keeps windows that the user opened, so the app at least leaves the screen. */
export function quit(): void {
  window.close()
  location.replace('about:blank')
}

/** Hands an address to the browser or to the app that it belongs to. One that would run as a script opens nothing. */
export function openOutside(address: string): void {
  const link = Object.assign(document.createElement('a'), { href: address, target: '_blank', rel: 'noopener' })
  if (!['javascript:', 'data:', 'blob:'].includes(link.protocol)) link.click()
}

export interface OtherApp {
  /** Its package name on Android. */
  pname: string
  /** The scheme that it answers to on iOS. */
  action: string
}

/** A browser can't look, so an app counts as installed unless the phone's settings name it as missing. */
export function isInstalled({ pname }: OtherApp): boolean {
  return !settings.missingApps?.includes(pname)
}

/** Whether the user has accepted the terms on personal data that are shown at the first start. */
export function hasConsent(): boolean {
  return get<boolean>('phone.consent') ?? false
}

export async function recordConsent(): Promise<void> {
  await set('phone.consent', true)
}
