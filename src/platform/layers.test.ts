import { beforeAll, expect, it } from 'vitest'
import { layers, openFetched } from './layers'
import { relaunch, startPages } from './pageStack'

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))

it('opens what is still being fetched once, however often one taps', async () => {
  relaunch('home')
  const sheet = Promise.resolve({ default: {} })
  const [first, second] = [openFetched(sheet), openFetched(sheet)]
  expect(await second).toBeUndefined()
  expect(layers).toHaveLength(1)
  layers[0]?.answer('chosen')
  expect(await first).toBe('chosen')
})
