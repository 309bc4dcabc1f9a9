import { ref, shallowReactive, type Component, type Ref } from 'vue'
import { v4 as guid } from 'uuid'
import { createChannel, type ChannelEnd } from './emitter'
import { followPages, type HistoryEntry, type HistoryFollower } from './pageHistory'
import { systemInfo } from './system'

/**
 * The open pages, lowest first; the last one is what the user sees. Pages change at once in memory, the browser's
 * history follows. Lower pages stay alive. After a reload they are asleep: known by their address, made again when
 * they are on top.
 */
export type PageQuery = Record<string, string>

export interface OpenPage {
  readonly id: string
  readonly route: string
  readonly query: PageQuery
  /** The channel to the page that opened this one; `useOpener` knows what it carries. */
  readonly opener: ChannelEnd<Record<string, unknown>>
  readonly hooks: { [Moment in PageMoment]: Set<() => void> }
  /** Asked from the latest to the earliest; true means that the page stays. */
  readonly backGuards: ((source: BackSource) => boolean)[]
  /** What the page calls itself, where its route alone doesn't say it: the name of a post's author. */
  title?: string
  isAwake: boolean
  /** Made again from its address, after a reload for instance: who opened it doesn't hear it any more. */
  isRemade?: boolean
  /** Whether it is what the user sees: the page on top, or in it the open tab. */
  readonly isSeen: boolean
  /** It won't come back: who opens its address again gets a new one. */
  readonly isClosed: boolean
  /** Opened above another page by the user, so it comes in from the side. */
  slidesIn: boolean
  /** Closes by itself in a moment and takes no more taps. */
  isLeaving: boolean
}

/** What a page and its opener tell each other, by the page's route. The app declares it, in `pageEvents.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageEvents {}
export type EventsOf<Route extends string> = Route extends keyof PageEvents ? PageEvents[Route] : object
type Channel<Route extends string> = ChannelEnd<EventsOf<Route>> | undefined

export type PageMoment = 'show' | 'hide' | 'unload'
/** Whether the user went back by the phone's own control or a control of the page did. */
export type BackSource = 'button' | 'code'

export interface PageOptions {
  /** The user may pull the page down to load it again. */
  canRefresh?: boolean
  /** The page ends above the soft keyboard. */
  isAboveKeyboard?: boolean
  /** Off: the content stops dead at its ends. */
  bounces?: boolean
  /** A black page, under light letters in the phone's status bar. */
  isDark?: boolean
  /** Off: an iPhone's swipe from the edge doesn't close the page. */
  swipesBack?: boolean
}

export interface PageTable {
  /** The page of every start: going back from it leaves the app. */
  entry: string
  has(route: string): boolean
  /** The page's component, at once where its code is here already. */
  load(route: string): Component | Promise<Component>
  options?(route: string): PageOptions
  /** What people see in place of a page that isn't for them. Asked once, when the page is made. */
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
  if (stored.length) pages.push(...stored.map(wakeable))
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

/** Opens a page above the others and gives the channel to it; a route that nobody knows opens nothing. */
export function openPage<Route extends string>(route: Route, query?: PageQuery): Channel<Route> {
  const end = change(route, query, () => topPage()?.hooks.hide.forEach(call))
  const page = topPage()
  if (end && page) page.slidesIn = true
  return end
}

/** Opens a page in place of the one on top, or of several. */
export function replacePage<Route extends string>(route: Route, query?: PageQuery, count = 1): Channel<Route> {
  return change(route, query, () => close(count))
}

/** Closes every page and starts again with this one. */
export function relaunch<Route extends string>(route: Route, query?: PageQuery): Channel<Route> {
  return change(route, query, () => close(pages.length))
}

/**
 * Closes pages from the top, asking each. False when one refused or when that many aren't there: the entry page is
 * left only by leaving the app.
 */
export function back(count = 1, source: BackSource = 'code'): boolean {
  const hasClosed = count < pages.length && closeAsking(count, source)
  show()
  return hasClosed
}

/** Writes into the page's address what it shows now, so that a reload or a shared link shows the same. */
export function noteInAddress(page: OpenPage, query: PageQuery): void {
  Object.assign(page.query, query)
  browser.follow()
}

const coverId = 'cover'
let covers = 0

/**
 * For what lies over a page. Going back takes it away: by the phone's control it alone, by one of the page's own the page goes
 * with it. Over the lowest page it gets a history entry, since going back from there leaves the app. Gives what to call once it is gone.
 */
export function coverPage(page: OpenPage, takeAway: () => void): () => void {
  if (page.isSeen && document.activeElement instanceof HTMLElement) document.activeElement.blur()
  const guard = (source: BackSource) => {
    takeAway()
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

/** Whether a question, a sheet or a viewer lies over the page that the user sees. */
export const isCovered = () => covers > 0

function listEntries(): HistoryEntry[] {
  const entries = pages.map(({ id, route, query }) => ({ id, address: addressOf(route, query) }))
  return covers && entries.length === 1 ? entries.concat(entries.map(({ address }) => ({ id: coverId, address }))) : entries
}

function change<Route extends string>(route: Route, query: PageQuery = {}, makeRoom: () => void): Channel<Route> {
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

/** A tab in a page: it is shown and hidden with that page, and when another tab opens. It keeps its own name and back guards. */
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

function wakeable({ id, address }: HistoryEntry): OpenPage {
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
  // An iPhone has no back button: going back there is always the swipe.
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

/** The user went through the browser's history: what the entry lacks closes, what it has beyond sleeps. */
function travel(travelled: HistoryEntry[], isMoved: boolean): void {
  const entries = travelled.filter(({ id }) => id !== coverId)
  const firstOther = entries.findIndex(({ id }, index) => id !== pages[index]?.id)
  const kept = firstOther < 0 ? entries.length : firstOther
  const isFromCover = covers && pages.length === 1 && kept === 1 && travelled.length === 1
  if (isFromCover) isHeld('button')
  else if (closeAsking(Math.max(pages.length - kept, 0), 'button')) pages.push(...entries.slice(kept).map(wakeable))
  show(isMoved)
}

let shown: OpenPage | undefined
/** The browser itself has moved the pages on the screen, as an iPhone's swipe does, so they don't move a second time. */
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

/** A hook that fails keeps no other from running. */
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

/** Splits an address at the first "?", each "&" and a pair's first "="; what can't be decoded stays as it is. */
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
