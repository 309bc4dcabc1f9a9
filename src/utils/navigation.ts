import { nextTick } from 'vue'
import { appEvents } from '@/appEvents'
import { homePath, storageKey } from '@/config'
import { back, openPage, pages, readAddress, refusesBack, relaunch, topPage, type PageQuery } from '@/platform/pageStack'
import { openOutside } from '@/platform/runtime'
import { get } from '@/platform/storage'
import { openLogin, withoutSession } from './openLogin'

/** Opens an address: `type` 0 as a page of the app, 1 outside the app, 2 in the web-page viewer. "/" closes all pages and opens the home page. */
export function jumpTo(address: string, type: number | string = 0): void {
  if (address === '/') return void relaunch(homePath)
  const kind = Number(type)
  if (kind === 0) openPage(...readAddress(absolute(address)))
  if (kind === 1) openOutside(address)
  // The web-page viewer expects "^" instead of "&" in the address, and converts it back.
  if (kind === 2) openPage('pages/toHtml/toHtml', { url: address.replaceAll('&', '^') })
}

export function openUser(id: string): void {
  openPage(userPage, { id })
}

export const userPage = 'pages/my/my-info'

/** Returns the route and query of the page that shows a post. Videos have a page of their own. */
export function postPage(id: string, isVideo: boolean): [route: 'pagesSub/swiperVideo/swiperVideo' | 'pages/dynamicInfo/index', query: PageQuery] {
  return isVideo ? ['pagesSub/swiperVideo/swiperVideo', { id }] : ['pages/dynamicInfo/index', { busId: id }]
}

/** Resolves "./step2" relative to the current page. */
function absolute(address: string): string {
  return address.startsWith('./') ? (topPage()?.route.replace(/[^/]*$/, '') ?? '') + address.slice(2) : address
}

/** Parses a query such as "id=7&name=Amy". */
export function qs2obj(text: string): Record<string, string> {
  return readAddress(`?${text}`)[1]
}

/**
 * Goes back by `count` pages, but stops at a page that refuses to close. If too few pages are open, opens the home page instead, unless the
 * current page refuses to close.
 */
export function goback(count = 1): void {
  const page = topPage()
  if (pages.length > count) back(count)
  else if (!page || !refusesBack(page, 'code')) relaunch(homePath)
}

/** Shows a tab of the home page and closes the pages above it. */
export function switchTab({ index = 0 }: { index?: number } = {}): void {
  const home = pages.findIndex(({ route }) => homePath.endsWith(route))
  if (home < 0) {
    relaunch(homePath, { cur: String(index) })
    return
  }
  const above = pages.length - 1 - home
  if (above) back(above)
  // After a reload, the home page is only created when the user returns to it. So the event is sent once the page is ready.
  void nextTick(() => appEvents.emit('switchTab', index))
}

/** For actions that need a login. If nobody is logged in, opens the login page and rejects. */
export function authBefore(): Promise<true> {
  if (get<string>(storageKey.token)) return Promise.resolve(true)
  openLogin()
  return Promise.reject(withoutSession('用户未登录'))
}

export function isLogin(): boolean {
  const hasName = Boolean(get<{ userName?: string }>(storageKey.sessionUserInfo)?.userName)
  if (!hasName) openLogin()
  return hasName
}
