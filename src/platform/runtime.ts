import { get, set } from './storage'
import { settings } from './system'

// Functions for the app as a whole, such as restarting it, changing the status bar, and opening other apps.

/** Returns the address that another app has passed when it opened this app, or "". The address is in `?launch=…`, before the "#". */
export function readLaunchArgument(): string {
  return new URLSearchParams(location.search).get('launch') ?? ''
}

export function clearLaunchArgument(): void {
  history.replaceState(history.state, '', location.pathname + location.hash)
}

/** Sets the number on the app's icon. 0 removes it. */
export function setBadge(count: number): void {
  navigator.setAppBadge?.(count).catch(() => {})
}

/** Sets the colour of the status bar. The phone chooses a readable colour for its text. */
export function paintStatusBar(isDark: boolean): void {
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', isDark ? '#000000' : '#ffffff')
}

export function lockPortrait(): void {
  const orientation = screen.orientation as (ScreenOrientation & { lock?: (kind: string) => Promise<void> }) | undefined
  orientation?.lock?.('portrait').catch(() => {})
}

/**
 * Installs a new version of a native app. A browser just saves the package. When the user opens the package, the phone checks that it has the
 * signature of the installed app.
 */
export async function installPackage(path: string): Promise<void> {
  const { saveToAlbum } = await import('./album')
  await saveToAlbum(path)
}

/** Restarts the app with its home page. */
export function restart(): void {
  history.replaceState(null, '', location.pathname)
  location.reload()
}

/** Closes the app. If the browser doesn't allow this, shows an empty page. */
export function quit(): void {
  window.close()
  location.replace('about:blank')
}

/** Opens an address in the browser or in another app. Addresses that could run a script are ignored. */
export function openOutside(address: string): void {
  const link = Object.assign(document.createElement('a'), { href: address, target: '_blank', rel: 'noopener' })
  if (!['javascript:', 'data:', 'blob:'].includes(link.protocol)) link.click()
}

export interface OtherApp {
  pname: string
  /** The URL scheme of the app on iOS. */
  action: string
}

/** Returns whether another app is installed. Browsers can't check this, so all apps except `missingApps` count as installed. */
export function isInstalled({ pname }: OtherApp): boolean {
  return !settings.missingApps?.includes(pname)
}

/** Returns whether the user has accepted the terms on personal data, on the page `pagesSub/agreement/force`. */
export function hasConsent(): boolean {
  return get<boolean>('phone.consent') ?? false
}

export async function recordConsent(): Promise<void> {
  await set('phone.consent', true)
}
