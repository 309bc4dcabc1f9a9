import { ref, shallowReactive, type Component, type Ref } from 'vue'
import { v4 as guid } from 'uuid'
import { createChannel, type ChannelEnd } from './emitter'
import { followPages, type HistoryEntry, type HistoryFollower } from './pageHistory'
import { systemInfo } from './system'

/**
 * The stack of open pages. The user sees the top page, and the other pages stay mounted below. After a reload, only the top page is
 * rendered. Each lower page is rendered when the user goes back to it.
 */

export type PageQuery = Record<string, string>

export interface OpenPage {
  readonly id: string
  readonly route: string
  readonly query: PageQuery
  /** The channel to the page from which this page was opened. Components get it from `useOpener`, which knows the types of the events. */
  readonly opener: ChannelEnd<Record<string, unknown>>
  readonly hooks: { [Moment in PageMoment]: Set<() => void> }
  /** Called when the user goes back or the app calls `back`, the newest function first, until one returns true. The page then stays open. */
  readonly backGuards: ((source: BackSource) => boolean)[]
  /** Replaces the title from `routes.ts`. */
  title?: string
  /** True once the page has been on top. Before that, the page isn't rendered. */
  isAwake: boolean
  /** True if the page was created again, for example after a reload. No other page then receives the events that this page sends to `opener`. */
  isRemade?: boolean
  /** True if the user sees the page: it is on top, or it is the open tab of the page on top. */
  readonly isSeen: boolean
  /** True once the page has been closed. Opening its address again creates a new page. */
  readonly isClosed: boolean
  /** True if the page slides in from the side, because `openPage` has opened it above another page. */
  slidesIn: boolean
  /** True if the page is about to close and therefore ignores taps. */
  isLeaving: boolean
}

/** The events between a page and the page that opened it, by the route of the opened page. `pageEvents.ts` declares these events. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageEvents {}
export type EventsOf<Route extends string> = Route extends keyof PageEvents ? PageEvents[Route] : object
type Channel<Route extends string> = ChannelEnd<EventsOf<Route>> | undefined

export type PageMoment = 'show' | 'hide' | 'unload'
/** `button`: the phone's own back button or gesture. `code`: a call of `back`, for example by a button on the page. */
export type BackSource = 'button' | 'code'

export interface PageOptions {
  /** The user can pull the page down to reload it. */
  canRefresh?: boolean
  /** The page shrinks when the soft keyboard opens, so that its lower end stays visible. */
  isAboveKeyboard?: boolean
  /** False if the content doesn't bounce when the user scrolls beyond its end. */
  bounces?: boolean
  /** The page is black, and the text in the phone's status bar is white. */
  isDark?: boolean
  /** False if an iPhone's swipe from the edge doesn't close the page. */
  swipesBack?: boolean
}

export interface PageTable {
  /** The page with which the app starts, unless the app's address contains another page. */
  entry: string
  has(route: string): boolean
  /** Returns the page's component, without a promise if its code has been loaded. */
  load(route: string): Component | Promise<Component>
  options?(route: string): PageOptions
  /** Returns what the user sees instead of the page if they may not open it. Called once, when the page is first rendered. */
  replacementOf?(page: OpenPage): Readonly<Ref<Component | undefined>>
}

export const pages: OpenPage[] = shallowReactive([])

let table: PageTable
let browser: HistoryFollower

export function startPages(pageTable: PageTable): void {
  table = pageTable
  browser = followPages({
    pages: listEntries,
    onTravel: travel,
    onAddress: (address) => openPage(...readAddress(address)),
  })
  const stored = browser.stored().filter((entry) => entry.id !== coverId && table.has(readAddress(entry.address)[0]))
  if (stored.length) pages.push(...stored.map(restorePage))
  else {
    const [route, query] = readAddress(location.hash.replace(/^#\/?/, ''))
    pages.push(table.has(route) ? createPage(route, query)[0] : createPage(table.entry)[0])
  }
  show()
}

export function pageTable(): PageTable {
  return table
}

export function topPage(): OpenPage | undefined {
  return pages.at(-1)
}

/** Opens a page above the others and returns the channel to the new page. If the route is unknown, opens nothing and returns undefined. */
export function openPage<Route extends string>(route: Route, query?: PageQuery): Channel<Route> {
  const end = openAfter(route, query, () => topPage()?.hooks.hide.forEach(call))
  const page = topPage()
  if (end && page) page.slidesIn = true
  return end
}

/** Closes the top page (or the top `count` pages) and opens another page instead. */
export function replacePage<Route extends string>(route: Route, query?: PageQuery, count = 1): Channel<Route> {
  return openAfter(route, query, () => close(count))
}

/** Closes all pages and opens the page with this route. */
export function relaunch<Route extends string>(route: Route, query?: PageQuery): Channel<Route> {
  return openAfter(route, query, () => close(pages.length))
}

/** Closes the top `count` pages. Returns false if a page refuses to close, or if no page would be left. */
export function back(count = 1, source: BackSource = 'code'): boolean {
  const hasClosed = count < pages.length && closeAsking(count, source)
  show()
  return hasClosed
}

/** Adds values to the page's address, so that a reload or a shared link shows the same content. */
export function noteInAddress(page: OpenPage, query: PageQuery): void {
  Object.assign(page.query, query)
  browser.follow()
}

const coverId = 'cover'
let covers = 0

/**
 * Registers a sheet or another cover of a page. When the user goes back, `takeAway` is called to remove the cover. Call the returned
 * function when the cover is gone.
 */
export function coverPage(page: OpenPage, takeAway: () => void): () => void {
  if (page.isSeen && document.activeElement instanceof HTMLElement) document.activeElement.blur()
  const guard = (source: BackSource) => {
    takeAway()
    // The phone's back button only removes the cover. A back button on the page also closes the page.
    return source === 'button'
  }
  page.backGuards.push(guard)
  covers += 1
  browser.follow()
  return () => {
    page.backGuards.splice(page.backGuards.indexOf(guard), 1)
    covers -= 1
    browser.follow()
  }
}

/** Returns whether a dialog, a sheet or a viewer is open, on any page. */
export const isCovered = () => covers > 0

function listEntries(): HistoryEntry[] {
  const entries = pages.map(({ id, route, query }) => ({ id, address: addressOf(route, query) }))
  // Without a second entry, the phone's back button would leave the app instead of removing the cover.
  return covers && entries.length === 1 ? entries.concat(entries.map(({ address }) => ({ id: coverId, address }))) : entries
}

/** Calls `makeRoom`, then opens a page on top. If the route is unknown, does neither. */
function openAfter<Route extends string>(route: Route, query: PageQuery = {}, makeRoom: () => void): Channel<Route> {
  const path = route.replace(/^\//, '')
  if (!table.has(path)) return
  makeRoom()
  const [page, end] = createPage(path, query)
  pages.push(page)
  show()
  return end
}

function createPage(route: string, query: PageQuery = {}, id = guid()): [OpenPage, OpenPage['opener']] {
  const [end, opener] = createChannel<Record<string, unknown>>()
  const hooks = { show: new Set<() => void>(), hide: new Set<() => void>(), unload: new Set<() => void>() }
  const page: OpenPage = shallowReactive({
    id, route, query, opener, hooks, backGuards: [], isAwake: false, slidesIn: false, isLeaving: false,
    get isSeen() {
      return topPage() === page
    },
    get isClosed() {
      return !pages.includes(page)
    },
  })
  return [page, end]
}

/** Creates a tab of a page, with its own `show` and `hide` events, title and back guards. */
export function createTab(page: OpenPage, route: string, isOpen: () => boolean): OpenPage {
  const hooks = { ...page.hooks, show: new Set<() => void>(), hide: new Set<() => void>() }
  return shallowReactive({
    ...page, route, title: undefined, hooks, backGuards: [],
    get isSeen() {
      return page.isSeen && isOpen()
    },
    get isClosed() {
      return page.isClosed
    },
  })
}

/** Creates the page of a history entry. The page is only rendered once it is on top. */
function restorePage({ id, address }: HistoryEntry): OpenPage {
  return Object.assign(createPage(...readAddress(address), id)[0], { isRemade: true })
}

function closeAsking(count: number, source: BackSource): boolean {
  for (let closed = 0; closed < count; closed++) {
    if (isHeld(source)) return false
    close(1)
  }
  return true
}

function isHeld(source: BackSource): boolean {
  const page = topPage()
  // iPhones have no back button of their own, so this was probably the swipe from the edge.
  const isSwipe = source === 'button' && systemInfo.platform === 'ios'
  if (isSwipe && table.options?.(page?.route ?? '').swipesBack === false) return true
  return Boolean(page && refusesBack(page, source))
}

export function refusesBack({ backGuards }: OpenPage, source: BackSource): boolean {
  return [...backGuards].reverse().some((refuses) => refuses(source))
}

function close(count: number): void {
  for (const page of pages.slice(-count).reverse()) {
    page.hooks.unload.forEach(call)
    pages.pop()
  }
}

/**
 * Called when the user has moved through the browser's history. Closes the pages that the new history entry doesn't contain, and adds the
 * pages that are missing. Stops if a page refuses to close.
 */
function travel(travelled: HistoryEntry[], isMoved: boolean): void {
  const entries = travelled.filter(({ id }) => id !== coverId)
  const firstOther = entries.findIndex(({ id }, index) => id !== pages[index]?.id)
  const kept = firstOther < 0 ? entries.length : firstOther
  const isFromCover = covers && pages.length === 1 && kept === 1 && travelled.length === 1
  if (isFromCover) isHeld('button')
  else if (closeAsking(Math.max(pages.length - kept, 0), 'button')) pages.push(...entries.slice(kept).map(restorePage))
  show(isMoved)
}

let shown: OpenPage | undefined
/** True if the browser may have already animated the change of pages, for example after a swipe on an iPhone, so that the app doesn't animate it again. */
export const isMovedByBrowser = ref(false)

function show(isMoved = false): void {
  const page = topPage()
  browser.follow()
  if (!page || page === shown) return
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  shown = page
  isMovedByBrowser.value = isMoved
  page.isAwake = true
  page.hooks.show.forEach(call)
}

/** Runs a handler. If it throws, the error is reported and the other handlers still run. */
export function call(hook: () => void): void {
  try {
    hook()
  } catch (error) {
    reportError(error)
  }
}

export function addressOf(route: string, query: PageQuery): string {
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return pairs.length ? `${route}?${pairs.join('&')}` : route
}

/** Splits an address into its route and its query. A value that can't be decoded stays as it is. */
export function readAddress(address: string): [route: string, query: PageQuery] {
  const [route = '', ...rest] = address.replace(/^\//, '').split('?')
  const query: PageQuery = {}
  for (const pair of rest.join('?').split('&').filter(Boolean)) {
    const [name = '', ...value] = pair.split('=')
    query[name] = decoded(value.join('='))
  }
  return [route, query]
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
