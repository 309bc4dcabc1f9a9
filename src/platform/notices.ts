import { shallowReactive } from 'vue'
import { topPage } from './pageStack'

/** The icon of a toast, or "loading" for the loading mark, which blocks all taps. */
export type NoticeIcon = 'none' | 'success' | 'error' | 'loading'

export const notice = shallowReactive<{ text: string; icon: NoticeIcon; isShown: boolean }>({ text: '', icon: 'none', isShown: false })
let timer = 0

export function toast(text: string, { duration = 1500, icon = 'none' }: { duration?: number; icon?: NoticeIcon } = {}): void {
  clearTimeout(timer)
  Object.assign(notice, { text, icon, isShown: true })
  timer = window.setTimeout(hideNotice, duration)
}

/** Shows the loading mark. Call `hideLoading` to remove it. If the current page closes, the mark disappears by itself. */
export function showLoading(text = ''): void {
  clearTimeout(timer)
  Object.assign(notice, { text, icon: 'loading', isShown: true })
  topPage()?.hooks.unload.add(hideLoading)
}

export function hideLoading(): void {
  if (notice.icon === 'loading') hideNotice()
}

export function hideNotice(): void {
  notice.isShown = false
}
