import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { useRereading } from '@/composables/useRereading'
import { pageKey } from '@/platform/page'
import { back, openPage, relaunch, startPages, topPage } from '@/platform/pageStack'
import { withoutSession } from '@/utils/openLogin'
import { changing } from './changing'
import { noteCall } from './kinds'

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))
beforeEach(() => relaunch('home'))

/** Shows a circle on the current page. Returns a mock that is called when the circle must be reloaded. */
function showCircle() {
  const readAgain = vi.fn()
  const app = createApp({})
  const page = topPage()
  if (page) app.provide(pageKey, page)
  app.runWithContext(() => effectScope().run(() => useRereading(readAgain, () => false)(() => Promise.resolve(noteCall('/circleInfo/detail')))))
  return readAgain
}

test('after a change, the other pages that show records of the same kind reload', async () => {
  const below = showCircle()
  openPage('form')
  const own = showCircle()
  await changing('circle', () => Promise.resolve())
  await changing('order', () => Promise.resolve())
  expect(below).toHaveBeenCalledOnce()
  expect(own).not.toHaveBeenCalled()
})

test('the page below also reloads if the user goes back during the change', async () => {
  const below = showCircle()
  openPage('form')
  await changing('circle', () => Promise.resolve(back()))
  expect(below).toHaveBeenCalledOnce()
})

test('after a failed change, the page that made it reloads too, unless nobody is logged in', async () => {
  const own = showCircle()
  for (const failure of [Object.assign(new Error('已被处理'), { retCode: '100001' }), new TypeError('Failed to fetch'), withoutSession('未登录')]) {
    await expect(changing('circle', () => Promise.reject(failure))).rejects.toBe(failure)
  }
  expect(own).toHaveBeenCalledTimes(2)
})
