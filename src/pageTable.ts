import type { Component } from 'vue'
import type { PageTable } from '@/platform/pageStack'
import { routes, type Route } from './routes'
import { whenIdle } from './utils/delay'

const entry = 'pages/home/home'
/** Components whose code is here. */
const loaded = new Map<string, Component>()

export const pageTable: PageTable = { entry, has: isPage, load, options: optionsOf }

/** The entry page's code comes with the start, which hands it over. Imported here, it would come with every link. */
export function startWith(home: Component): PageTable {
  loaded.set(entry, home)
  return pageTable
}

/** Whether an address is one of the app's pages. Servers, articles and scanned codes also name others. */
export function isPage(address: string): boolean {
  return routeOf(address) in routes
}

export function optionsOf(route: string): Route {
  return routes[route] ?? { about: '' }
}

/** The posts of the first feed, the other tabs and what the tabs lead to, then the packages that most taps lead to from there. */
const ahead = [/^(pages\/dynamicInfo|pagesSub\/swiperVideo)\//, /^(pages\/(login|com|news|my|home|ai|mw|mall)|\w+Sub\/(room|feed))\//, /^(pages|chat)Sub\//]

/** Fetches them, one page after the other, once the entry page stands. */
export async function fetchAhead(): Promise<void> {
  for (const route of ahead.flatMap((some) => Object.keys(routes).filter((each) => some.test(each)))) {
    await whenIdle()
    await load(route)
  }
}

function load(route: string): Component | Promise<Component> {
  return loaded.get(route) ?? fetchPage(route)
}

/** The list of all files is a file of its own: it grows with every page, the start doesn't. */
async function fetchPage(route: string): Promise<Component> {
  const { pageFiles } = await import('./pageFiles')
  const file = pageFiles[`./${route}.vue`]
  if (!file) throw new Error(`There is no page ${route}`)
  const { default: page } = await file()
  loaded.set(route, page)
  return page
}

function routeOf(address: string): string {
  return address.replace(/^\//, '').split('?')[0] ?? ''
}
