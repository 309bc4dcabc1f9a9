import { nextTick } from 'vue'
import { appEvents } from '@/appEvents'
import { homePath, storageKey } from '@/config'
import { back, openPage, pages, readAddress, refusesBack, relaunch, topPage, type PageQuery } from '@/platform/pageStack'
import { openOutside } from '@/platform/runtime'
import { get } from '@/platform/storage'
import { openLogin, withoutSession } from './openLogin'

/** Opens an address as `type` says: 0 a page of the app, 1 outside the app, 2 a web page in the app's viewer. "/" begins again at home. */
export function jumpTo(address: string, type: number | string = 0): void {
  if (address === '/') return void relaunch(homePath)
  const kind = Number(type)
  if (kind === 0) openPage(...readAddress(absolute(address)))
  if (kind === 1) openOutside(address)
  // The viewer turns each "^" back.
  if (kind === 2) openPage('pages/toHtml/toHtml', { url: address.replaceAll('&', '^') })
}

/** A person's home page, where every avatar and name leads. */
export function openUser(id: string): void {
  openPage(userPage, { id })
}

export const userPage = 'pages/my/my-info'

/** The page that shows a post. Videos have one of their own. */
export function postPage(id: string, isVideo: boolean): [route: 'pagesSub/swiperVideo/swiperVideo' | 'pages/dynamicInfo/index', query: PageQuery] {
  return isVideo ? ['pagesSub/swiperVideo/swiperVideo', { id }] : ['pages/dynamicInfo/index', { busId: id }]
}

/** "./step2" is a neighbour of the page on top. */
function absolute(address: string): string {
  return address.startsWith('./') ? (topPage()?.route.replace(/[^/]*$/, '') ?? '') + address.slice(2) : address
}

/** Reads "id=7&name=Amy". */
export function qs2obj(text: string): Record<string, string> {
  return readAddress(`?${text}`)[1]
}

/** Goes back, or home where there aren't that many pages to close. */
export function goback(count = 1): void {
  const page = topPage()
  if (pages.length > count) back(count)
  else if (!page || !refusesBack(page, 'code')) relaunch(homePath)
}

/** Shows a tab of the home shell, whatever lies above it. */
export function switchTab({ index = 0 }: { index?: number } = {}): void {
  const home = pages.findIndex(({ route }) => homePath.endsWith(route))
  if (home < 0) {
    relaunch(homePath, { cur: String(index) })
    return
  }
  const above = pages.length - 1 - home
  if (above) back(above)
  // After a reload the shell is only being made.
  void nextTick(() => appEvents.emit('switchTab', index))
}

/** For actions that need a session: without one the login page opens and the action ends here. */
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
