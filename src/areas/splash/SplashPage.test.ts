import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { jumpTo } from '@/utils/navigation'
import SplashPage from './SplashPage.vue'

vi.mock('@/utils/navigation', () => ({ jumpTo: vi.fn() }))

const image = { id: '1', type: 1, fileUrl: '/start.webp', href: '/pages/com/com', hrefType: 0 }
const reply = (data: unknown, retCode = '000000') => Response.json({ retCode, retDesc: '', data })

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Shows the start picture. When it emits `close`, it is removed, as in the app. */
async function open(answer: Promise<Response>) {
  vi.stubGlobal('fetch', () => answer)
  const close = vi.fn(() => splash.unmount())
  const splash = mount(SplashPage, { props: { onClose: close } })
  await flushPromises()
  return { splash, close, isOpen: () => !close.mock.calls.length }
}
const start = () => open(Promise.resolve(reply(JSON.stringify(image))))

it('counts down from 3 and closes', async () => {
  const { splash, isOpen } = await start()
  const seen = []
  while (isOpen()) {
    seen.push(splash.get('.splash-skip').text())
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(seen).toEqual(['跳过 3', '跳过 2', '跳过 1'])
})

it('closes when the user skips it or opens its link, and if the picture is broken', async () => {
  for (const [part, event] of [['.splash-skip', 'click'], ['.splash-picture img', 'error'], ['.splash-picture', 'click']] as const) {
    const { splash, isOpen } = await start()
    expect(isOpen()).toBe(true)
    await splash.get(part).trigger(event)
    expect(isOpen()).toBe(false)
  }
  expect(vi.mocked(jumpTo).mock.calls).toEqual([['/pages/com/com', 0]])
})

it.each([
  ['the server reports an error', () => Promise.resolve(reply(null, '500'))],
  ['the record is not sent as JSON text', () => Promise.resolve(reply(image))],
  ['the response is not JSON', () => Promise.resolve(new Response('<html>', { status: 502 }))],
  ['there is no network', () => Promise.reject(new TypeError('Failed to fetch'))],
])('closes at once when %s', async (_, answer) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  expect((await open(answer())).isOpen()).toBe(false)
})

it('closes after ten seconds at the latest, and ignores a later response', async () => {
  let answer: (response: Response) => void = () => {}
  const { close, isOpen } = await open(new Promise((resolve) => (answer = resolve)))
  await vi.advanceTimersByTimeAsync(9_999)
  expect(isOpen()).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(isOpen()).toBe(false)
  answer(reply(JSON.stringify(image)))
  await flushPromises()
  expect(vi.getTimerCount()).toBe(0)
  expect(close).toHaveBeenCalledTimes(1)
})
