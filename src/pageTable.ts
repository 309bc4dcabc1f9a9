import type { Component } from 'vue'
import type { PageTable } from '@/platform/pageStack'
import { routes, type Route } from './routes'
import { whenIdle } from './utils/delay'

const entry = 'pages/home/home'
/** The page components that are already loaded, by their routes. */
const loaded = new Map<string, Component>()

export const pageTable: PageTable = { entry, has: isPage, load, options: optionsOf }

/** Adds the home page. This file doesn't import it, because all files that only need `isPage` would then import it, too. */
export function startWith(home: Component): PageTable {
  loaded.set(entry, home)
  return pageTable
}

/**
 * Returns whether an address belongs to a page of the app. Addresses from servers, articles and QR codes need this check, because they can
 * contain anything.
 */
export function isPage(address: string): boolean {
  return routeOf(address) in routes
}

export function optionsOf(route: string): Route {
  return routes[route] ?? { about: '' }
}

/** Patterns for the routes of the pages whose code is loaded in advance. The pages of the first pattern are loaded first. */
const ahead = [/^(pages\/dynamicInfo|pagesSub\/swiperVideo)\//, /^(pages\/(login|com|news|my|home|ai|mw|mall)|\w+Sub\/(room|feed))\//, /^(pages|chat)Sub\//]

/** Loads the code of the pages in `ahead` while the browser is idle, so that these pages open without a delay. */
export async function fetchAhead(): Promise<void> {
  for (const route of ahead.flatMap((some) => Object.keys(routes).filter((each) => some.test(each)))) {
    await whenIdle()
    await load(route)
  }
}

function load(route: string): Component | Promise<Component> {
  return loaded.get(route) ?? fetchPage(route)
}

/** Loads the code of a page. `pageFiles` is loaded on demand: it grows with every page, and the app can start without it. */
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
