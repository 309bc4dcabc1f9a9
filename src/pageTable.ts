import type { Component } from 'vue'
import type { PageTable } from '@/platform/pageStack'
import Home from '@/pages/home/home.vue'
import { routes, type Route } from './routes'

/** A page's file is its route; what only a page uses lies beside it, with a capital letter. */
const files = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])

const entry = 'pages/home/home'
/** Components whose code is here; the entry page comes with the start. */
const loaded = new Map<string, Component>([[entry, Home]])

export const pageTable: PageTable = { entry, has: isBuilt, load, options: optionsOf }

/** Whether an address can be opened. What leads to a page that doesn't exist isn't shown. */
export function isBuilt(address: string): boolean {
  const route = routeOf(address)
  return route in routes && (loaded.has(route) || fileOf(route) in files)
}

export function optionsOf(route: string): Route {
  return routes[route] ?? { about: '' }
}

/** Fetches the other tabs and the packages that most taps lead to, one page after the other, once the entry page stands. */
export async function fetchAhead(): Promise<void> {
  for (const route of Object.keys(routes).filter((each) => /^(pagesSub|chatSub|pages\/(login|com|news|my|dynamicInfo|home))\//.test(each) && isBuilt(each))) {
    await new Promise((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve))
    await load(route)
  }
}

function load(route: string): Component | Promise<Component> {
  const known = loaded.get(route)
  if (known) return known
  const file = files[fileOf(route)]
  if (!file) return Promise.reject(new Error(`There is no page ${route}`))
  return file().then((module) => {
    loaded.set(route, module.default)
    return module.default
  })
}

function fileOf(route: string): string {
  return `./${route}.vue`
}

function routeOf(address: string): string {
  return address.replace(/^\//, '').split('?')[0] ?? ''
}
