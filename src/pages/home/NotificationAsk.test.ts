import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { appEvents } from '@/appEvents'
import { layers, openLayer } from '@/platform/layers'
import { pageKey } from '@/platform/page'
import { back, openPage, startPages, topPage } from '@/platform/pageStack'
import NotificationAsk from './NotificationAsk.vue'

it('asks once for notifications, when the user returns to the home page after following somebody', async () => {
  vi.stubGlobal('Notification', { permission: 'default' })
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  const home = mount(NotificationAsk, { global: { provide: { [pageKey as symbol]: topPage() } } })
  const isAskedAfter = async (action: () => void) => {
    openPage('other')
    action()
    back()
    await nextTick()
    return home.find('[role=dialog]').exists()
  }
  const change = (kind: string, by?: string) => () => appEvents.emit('changed', { kind, by })
  expect(await isAskedAfter(change('pet', 'other'))).toBe(false)
  expect(await isAskedAfter(change('attention'))).toBe(false)
  void openLayer({})
  expect(await isAskedAfter(change('attention', 'other'))).toBe(false)
  layers[0]?.answer()
  expect(await isAskedAfter(() => {})).toBe(true)

  await home.find('.phone-panel').trigger('click')
  expect(home.find('[role=dialog]').exists()).toBe(true)
  await home.find('[aria-label=关闭]').trigger('click')
  expect(await isAskedAfter(() => appEvents.emit('message_sent'))).toBe(false)
})
