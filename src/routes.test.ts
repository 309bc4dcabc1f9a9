import { expect, test } from 'vitest'
import { kinds, pageOf } from './areas/diary/kinds'
import { pageFiles } from './pageFiles'
import { routes } from './routes'

const sources = import.meta.glob<string>(['./**/*.{ts,vue}', '../server/**/*.ts', '!./routes.ts', '!**/*.test.ts'], { query: '?raw', import: 'default', eager: true })
/** Matches the route of a page in the code, with or without the first "/" and a query. */
const address = /['"`]\/?((?:pages|(?:pages|coupon|circle|pet|chat|shop)Sub)\/[\w/-]*\w)(?=['"`?])/g

test('every route in the code exists', () => {
  const named = Object.entries(sources).flatMap(([file, code]) => [...code.matchAll(address)].map(([, route = '']) => ({ file, route })))
  expect(named.length).toBeGreaterThan(50)
  expect(named.filter(({ route }) => !(route in routes))).toEqual([])
  // The code builds the routes of the diary pages from parts, so the search above doesn't find them.
  expect(kinds.map(pageOf).filter((route) => !(route in routes))).toEqual([])
})

test('every route has a page, and every page has a route', () => {
  const files = Object.keys(pageFiles).map((file) => file.slice(2, -4))
  expect([...files, 'pages/home/home'].sort()).toEqual(Object.keys(routes).sort())
})
