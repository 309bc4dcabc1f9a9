import { beforeAll, expect, it } from 'vitest'
import { layers, openFetched } from './layers'
import { back, noteInAddress, openPage, pages, relaunch, startPages } from './pageStack'

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))

it('a double tap opens a sheet once while its code is loading', async () => {
  relaunch('home')
  const sheet = Promise.resolve({ default: {} })
  const [first, second] = [openFetched(sheet), openFetched(sheet)]
  expect(await second).toBeUndefined()
  expect(layers).toHaveLength(1)
  layers[0]?.answer('chosen')
  expect(await first).toBe('chosen')
})

it('a sheet does not open if the user has left the page while its code was loading', async () => {
  relaunch('home')
  const fetch = () => new Promise<{ default: object }>((resolve) => setTimeout(() => resolve({ default: {} })))
  const openTab = () => pages[0] && noteInAddress(pages[0], { tab: '2' })
  for (const goOn of [() => openPage('other'), () => back(), openTab]) {
    const late = openFetched(fetch())
    goOn()
    expect(await late).toBeUndefined()
  }
  expect(layers).toHaveLength(0)
})
