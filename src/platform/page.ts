import { inject, onBeforeMount, onMounted, onScopeDispose, provide, watch, watchEffect, type InjectionKey, type ShallowRef } from 'vue'
import type { ChannelEnd } from './emitter'
import { back, call, createTab, refusesBack, type BackSource, type EventsOf, type OpenPage, type PageMoment, type PageQuery } from './pageStack'

/**
 * What a page and its parts are told about themselves. Everything subscribed here ends with the component that
 * subscribed, so nothing needs to be taken back.
 */
export const pageKey: InjectionKey<OpenPage> = Symbol('page')
export const scrollerKey: InjectionKey<Scroller> = Symbol('scroller')

/** The scrolling box that a component stands in: its page's, or one inside the page. */
export interface Scroller {
  readonly element: Readonly<ShallowRef<HTMLElement | null>>
  /** Run when the end comes near; the flag tells that the user scrolled there, not that the content changed. */
  readonly atEnd: Set<(isByUser: boolean) => void>
  readonly onScroll: Set<(offset: number) => void>
  readonly onPullDown: Set<() => unknown>
  /** Loads everything in the box again, as pulling it down does. */
  readonly refresh: () => void
  /** For content that has grown without getting higher: tells again that the end is near. */
  readonly lookAgain: () => void
}

export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('Only a page and its parts can ask for their page')
  return page
}

/** The channel to the page that opened this one: `useOpener<'pages/cropper/cropper'>()`. */
export function useOpener<Route extends string>() {
  return usePage().opener as ChannelEnd<EventsOf<Route>>
}

/** The same for a page that is nothing without its opener. After a reload nobody hears its answer any more, and the page closes. */
export function useAsker<Route extends string>() {
  const page = usePage()
  onMounted(() => page.isRemade && back())
  return useOpener<Route>()
}

/**
 * Makes the component a tab of its page: what it holds is told when the tab opens and another one does, as well as when the
 * whole page is covered and comes back. So a page needs nothing of its own to be a tab.
 */
export function provideTab(route: string, isOpen: () => boolean): void {
  const page = usePage()
  const tab = createTab(page, route, isOpen)
  provide(pageKey, tab)
  // The tab that goes hears of it before the one that comes.
  watch(() => tab.isSeen, (isSeen) => isSeen || tab.hooks.hide.forEach(call))
  watch(() => tab.isSeen, (isSeen) => isSeen && tab.hooks.show.forEach(call), { flush: 'post' })
  watchEffect(() => tab.isSeen && (page.title = tab.title))
  onBackPress((source) => isOpen() && refusesBack(tab, source))
}

export function useScroller(): Scroller {
  const scroller = inject(scrollerKey)
  if (!scroller) throw new Error('There is no scrolling box around this component')
  return scroller
}

/** Runs before the page's first drawing, with the decoded values of its address. */
export function onLoad(handler: (query: PageQuery) => void): void {
  const { query } = usePage()
  onBeforeMount(() => handler(query))
}

/** Runs each time that the page becomes what the user sees, the first time included. */
export function onShow(handler: () => void): void {
  const page = usePage()
  onMounted(() => {
    if (page.isSeen) handler()
    page.hooks.show.add(handler)
  })
  onScopeDispose(() => page.hooks.show.delete(handler))
}

export const onHide = (handler: () => void) => during('hide', handler)
/** Runs when the page is closed, before the page below shows. */
export const onUnload = (handler: () => void) => during('unload', handler)

function during(moment: PageMoment, handler: () => void): void {
  subscribeWhileAlive(usePage().hooks[moment], handler)
}

/** Asked when the user goes back; true keeps the page open. */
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
