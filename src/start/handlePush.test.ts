import { expect, test } from 'vitest'
import { pages, startPages, topPage } from '@/platform/pageStack'
import { handlePush } from './handlePush'

test('the room that a message speaks of opens once, whether its id comes as a text or as a number', async () => {
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  for (const cId of ['13', 13]) await handlePush({ busType: 'IM', cId, cType: 2 })
  expect([pages.length, topPage()?.route, topPage()?.query]).toEqual([2, 'chatSub/room/single', { id: '13' }])
})
