import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { storageKey } from '@/config'
import { layers, openLayer } from '@/platform/layers'
import { pageKey } from '@/platform/page'
import { back, openPage, startPages, topPage } from '@/platform/pageStack'
import { remove } from '@/platform/storage'
import NotificationAsk from './NotificationAsk.vue'

const user = reactive({ isLogin: false })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => user }))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('Notification', { permission: 'default' })
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
})
afterEach(() => vi.useRealTimers())

function openHome() {
  const home = mount(NotificationAsk, { global: { provide: { [pageKey as symbol]: topPage() } } })
  const isAsked = async () => {
    await vi.advanceTimersByTimeAsync(5000)
    return home.find('[role=dialog]').exists()
  }
  return { home, isAsked }
}

it('asks whoever has logged in, once they are back and nothing else is asked, and never again', async () => {
  const { home, isAsked } = openHome()
  openPage('login')
  user.isLogin = true
  expect(await isAsked()).toBe(false)
  back()
  void openLayer({})
  expect(await isAsked()).toBe(false)
  layers[0]?.answer()
  expect(await isAsked()).toBe(true)

  await home.find('[aria-label=关闭]').trigger('click')
  user.isLogin = false
  await isAsked()
  user.isLogin = true
  expect(await isAsked()).toBe(false)
})

it('asks also where the home page is made only after the login', async () => {
  void remove(storageKey.askedForNotifications)
  user.isLogin = true
  expect(await openHome().isAsked()).toBe(true)
})
