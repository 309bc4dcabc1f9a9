import { expect, test, vi } from 'vitest'

test('caches only files of the app, and no private pictures', async () => {
  vi.stubGlobal('BUILD', { name: '/assets/main-1.js', files: [] })
  vi.stubGlobal('caches', { match: () => Promise.resolve(new Response()) })
  const listen = vi.fn<(name: string, answer: (event: object) => void) => void>()
  vi.stubGlobal('self', { addEventListener: listen })
  await import('./worker')
  const answer = listen.mock.calls.find(([name]) => name === 'fetch')?.[1]
  const isKept = (path: string) => {
    const respondWith = vi.fn()
    answer?.({ request: new Request(location.origin + path), respondWith })
    return respondWith.mock.calls.length > 0
  }
  const paths = ['/assets/scanner-1.wasm', '/static/emoji/7.svg', '/icon.svg', '/bucket/cat.svg', '/world/assets/cat.svg', '/api/main/common/miniCode']
  expect(paths.filter(isKept)).toEqual(paths.slice(0, 3))
})
