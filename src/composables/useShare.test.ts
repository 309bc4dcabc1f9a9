import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { notice } from '@/platform/notices'
import { pages, relaunch, startPages, topPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { forward, useShare, type ChatShare } from './useShare'

vi.hoisted(() => (globalThis.phoneSettings = { platform: 'ios' }))

const message: ChatShare = { msgType: 14, content: '[动态]', extras: { id: '7' } }

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  startPages({ entry: 'home', has: () => true, load: () => ({}) })
  relaunch('home')
  notice.text = ''
})
afterEach(() => vi.useRealTimers())

it('passes a message to the page that forwards it, and shows the result', async () => {
  vi.spyOn(useUserStore(), 'loginGuard').mockReturnValue()
  forward(message)
  const opener = topPage()?.opener
  const received = vi.fn()
  opener?.on('init_msg', received)
  expect(received).toHaveBeenCalledWith(message)
  opener?.emit('relay_fail', { retDesc: '对方已拉黑你' })
  await vi.advanceTimersByTimeAsync(500)
  expect(notice.text).toBe('对方已拉黑你')
})

it('sends guests to the login page', () => {
  expect(() => forward(message)).toThrow('请登录')
  expect(pages.map(({ route }) => route)).toEqual(['home', 'pages/login/login-yzm'])
})

it('reports a failed share, but not a cancelled one', async () => {
  const share = vi.fn().mockRejectedValueOnce(new DOMException('', 'AbortError')).mockRejectedValueOnce(new Error('no target'))
  vi.stubGlobal('navigator', { share })
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  const { toSystem } = useShare({ summary: '猫会开门', route: '/pages/dynamicInfo/index?busId=7' })
  await toSystem()
  expect(notice.text).toBe('')
  await toSystem()
  expect(notice.text).toBe('分享失败')
  expect(share).toHaveBeenCalledWith({ text: '猫会开门', url: expect.stringMatching('/#/pages/dynamicInfo/index\\?busId=7$') as string })
  vi.unstubAllGlobals()
})

it('shares the picture too on iPhones, and reports a failure if it cannot be loaded', async () => {
  const share = vi.fn().mockResolvedValue(undefined)
  vi.stubGlobal('navigator', { share, canShare: () => true })
  const { toSystem } = useShare({ summary: '猫会开门', route: '/', cover: 'data:image/webp;base64,AAAA' })
  await toSystem()
  expect(share.mock.lastCall).toMatchObject([{ text: '猫会开门', files: [{ name: 'cover.webp', type: 'image/webp', size: 3 }] }])

  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  await toSystem()
  expect(notice.text).toBe('分享失败')
  expect(share).toHaveBeenCalledOnce()
  vi.unstubAllGlobals()
})
