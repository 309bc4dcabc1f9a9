import { shallowReactive } from 'vue'
import { topPage } from './pageStack'

/**
 * Short messages over everything else: a toast that goes by itself, or a loading mark that takes every tap until it
 * is taken away or a toast replaces it.
 */
export type NoticeIcon = 'none' | 'success' | 'error' | 'loading'

export const notice = shallowReactive<{ text: string; icon: NoticeIcon; isShown: boolean }>({ text: '', icon: 'none', isShown: false })
let timer = 0

export function toast(text: string, { duration = 1500, icon = 'none' }: { duration?: number; icon?: NoticeIcon } = {}): void {
  clearTimeout(timer)
  Object.assign(notice, { text, icon, isShown: true })
  timer = window.setTimeout(hideNotice, duration)
}

/** Goes at the latest with the page that it was shown on, whatever that page still waits for. */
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
