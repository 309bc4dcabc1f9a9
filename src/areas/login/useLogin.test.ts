import { beforeAll, expect, it, vi } from 'vitest'
import { layers } from '@/platform/layers'
import { back, pages, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import { useLogin } from './useLogin'

vi.mock('@/store/modules/user', () => ({ useUserStore: () => ({ token: '' }) }))
beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))

it('asks the user to accept the terms until they do', async () => {
  const { made: login } = makeOnPage(useLogin)
  const closed = login.agree()
  layers[0]?.answer()
  expect(await closed).toBe(false)
  expect(login.hasAgreed).toBe(false)
  const asked = login.agree()
  layers[0]?.answer(true)
  expect(await asked).toBe(true)
  expect(login.hasAgreed).toBe(true)
  expect(await login.agree()).toBe(true)
})

it('does not count going back from the terms, or leaving the page, as consent', async () => {
  const { made: login } = makeOnPage(useLogin)
  const asked = login.agree()
  const open = pages.length
  expect(back(1, 'button')).toBe(false)
  expect(await asked).toBe(false)
  expect(pages.length, 'open pages').toBe(open)
  const last = login.agree()
  back()
  expect(await last).toBe(false)
})
