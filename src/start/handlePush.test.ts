import { expect, test } from 'vitest'
import { pages, startPages, topPage } from '@/platform/pageStack'
import { handlePush } from './handlePush'

test('a notification does not open a chat again that is already open', async () => {
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  for (const cId of ['13', 13]) await handlePush({ busType: 'IM', cId, cType: 2 })
  expect(pages).toHaveLength(2)
  expect(topPage()).toMatchObject({ route: 'chatSub/room/single', query: { id: '13' } })
})
