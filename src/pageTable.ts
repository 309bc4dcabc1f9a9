import type { Component } from 'vue'
import type { PageTable } from '@/platform/pageStack'
import { routes, type Route } from './routes'
import { whenIdle } from './utils/delay'

/** A page's file is its route; what only a page uses lies beside it, with a capital letter. */
const files = import.meta.glob<{ default: Component }>([
  './{pages,pagesSub,couponSub,circleSub,petSub,chatSub,shopSub}/**/[a-z]*.vue',
  './components/customerHeader/customerHeader/customerHeader.vue',
  '!./pages/home/home.vue',
])

const entry = 'pages/home/home'
/** Components whose code is here. */
const loaded = new Map<string, Component>()

export const pageTable: PageTable = { entry, has: isBuilt, load, options: optionsOf }

/** The entry page's code comes with the start, which hands it over. Imported here, it would come with every link. */
export function startWith(home: Component): PageTable {
  loaded.set(entry, home)
  return pageTable
}

/** Whether an address can be opened. What leads to a page that doesn't exist isn't shown. */
export function isBuilt(address: string): boolean {
  const route = routeOf(address)
  return route in routes && (route === entry || fileOf(route) in files)
}

export function optionsOf(route: string): Route {
  return routes[route] ?? { about: '' }
}

/** Fetches the other tabs and the packages that most taps lead to, one page after the other, once the entry page stands. */
export async function fetchAhead(): Promise<void> {
  for (const route of Object.keys(routes).filter((each) => /^(pagesSub|chatSub|pages\/(login|com|news|my|dynamicInfo|home|ai|mw))\//.test(each) && isBuilt(each))) {
    await whenIdle()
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
