import { inject, onBeforeMount, onMounted, onScopeDispose, provide, watch, watchEffect, type InjectionKey, type ShallowRef } from 'vue'
import type { ChannelEnd } from './emitter'
import { back, call, createTab, refusesBack, type BackSource, type EventsOf, type OpenPage, type PageMoment, type PageQuery } from './pageStack'

// With these functions, a component uses its page. Handlers such as that of `onShow` are removed when the component is unmounted.

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
export const scrollerKey: InjectionKey<Scroller> = Symbol('scroller')

/** The scrolling box around a component: the whole page, or a box inside the page. */
export interface Scroller {
  readonly element: Readonly<ShallowRef<HTMLElement | null>>
  /** Called when the end of the content is near. `isByUser` is true after scrolling, and false after a change of the content. */
  readonly atEnd: Set<(isByUser: boolean) => void>
  readonly onScroll: Set<(offset: number) => void>
  readonly onPullDown: Set<() => unknown>
  /** Reloads the content, as if the user had pulled it down. */
  readonly refresh: () => void
  /**
   * Checks again whether the end of the content is near. This happens by itself when the height of the content changes, so call this only if
   * new content has the same height as before.
   */
  readonly lookAgain: () => void
}

export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage() only works in the components of a page')
  return page
}

/** Returns the channel to the page that opened the current page, for example `useOpener<'pages/cropper/cropper'>()`. */
export function useOpener<Route extends string>() {
  return usePage().opener as ChannelEnd<EventsOf<Route>>
}

/**
 * Like `useOpener`, for a page that is useless without the page that opened it. After a reload, the two pages are no longer connected, so
 * the opened page closes.
 */
export function useAsker<Route extends string>() {
  const page = usePage()
  onMounted(() => page.isRemade && back())
  return useOpener<Route>()
}

/** Makes the component a tab of its page. Inside the tab, `onShow` and `onHide` also run when the user switches tabs. */
export function provideTab(route: string, isOpen: () => boolean): void {
  const page = usePage()
  const tab = createTab(page, route, isOpen)
  provide(pageKey, tab)
  // `flush: 'post'` makes the `show` handlers of the new tab run after the `hide` handlers of the old tab.
  watch(() => tab.isSeen, (isSeen) => isSeen || tab.hooks.hide.forEach(call))
  watch(() => tab.isSeen, (isSeen) => isSeen && tab.hooks.show.forEach(call), { flush: 'post' })
  watchEffect(() => tab.isSeen && (page.title = tab.title))
  onBackPress((source) => isOpen() && refusesBack(tab, source))
}

export function useScroller(): Scroller {
  const scroller = inject(scrollerKey)
  if (!scroller) throw new Error('useScroller() only works inside a scrolling box')
  return scroller
}

/** Calls the handler before the component is first rendered, with the decoded query of the page's address. */
export function onLoad(handler: (query: PageQuery) => void): void {
  const { query } = usePage()
  onBeforeMount(() => handler(query))
}

/**
 * Calls the handler each time the page or tab is shown, including the first time. When the user returns from another app, the handler isn't
 * called: use the event `appShow` for this.
 */
export function onShow(handler: () => void): void {
  const page = usePage()
  onMounted(() => {
    if (page.isSeen) handler()
    page.hooks.show.add(handler)
  })
  onScopeDispose(() => page.hooks.show.delete(handler))
}

export const onHide = (handler: () => void) => during('hide', handler)
/** Calls the handler when the page closes, before the `show` handlers of the page below. */
export const onUnload = (handler: () => void) => during('unload', handler)

function during(moment: PageMoment, handler: () => void): void {
  subscribeWhileAlive(usePage().hooks[moment], handler)
}

/** Calls the handler when the user goes back or the app calls `back`. The page stays open if the handler returns true. */
export function onBackPress(handler: (source: BackSource) => boolean): void {
  const { backGuards } = usePage()
  backGuards.push(handler)
  onScopeDispose(() => backGuards.splice(backGuards.indexOf(handler), 1))
}

export const onPullDownRefresh = (handler: () => unknown) => subscribeWhileAlive(useScroller().onPullDown, handler)
export const onReachBottom = (handler: (isByUser: boolean) => void) => subscribeWhileAlive(useScroller().atEnd, handler)
export const onPageScroll = (handler: (offset: number) => void) => subscribeWhileAlive(useScroller().onScroll, handler)

function subscribeWhileAlive<Handler>(handlers: Set<Handler>, handler: Handler): void {
  handlers.add(handler)
  onScopeDispose(() => handlers.delete(handler))
}
