import { expect, test, vi } from 'vitest'
import { onNetworkChange } from './network'

test('a check that fails late does not hide that the connection is back', async () => {
  let fail = () => {}
  vi.stubGlobal('fetch', () => new Promise((_, reject) => (fail = () => reject(new TypeError('Failed to fetch')))))
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const told: string[] = []
  onNetworkChange((type) => told.push(type))
  window.dispatchEvent(new Event('offline'))
  await Promise.resolve()
  isOnline.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  fail()
  await vi.waitFor(() => expect(told).toEqual(['none', 'unknown']))
})
