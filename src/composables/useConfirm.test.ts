import { beforeAll, expect, it } from 'vitest'
import { back, pages, startPages } from '@/platform/pageStack'
import { makeOnPage } from '@/platform/testing'
import { useConfirm } from './useConfirm'

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))

it('gives the answer of the button', async () => {
  const { made: sure } = makeOnPage(useConfirm)
  const asked = sure.ask()
  expect(sure.isOpen).toBe(true)
  sure.answer(true)
  expect([await asked, sure.isOpen]).toEqual([true, false])
})

it('is cancelled by a tap outside, a new question, going back and leaving', async () => {
  const { made: sure, page } = makeOnPage(useConfirm)
  const outside = sure.ask()
  sure.isOpen = false
  const former = sure.ask()
  const latest = sure.ask()
  expect(await Promise.all([outside, former])).toEqual([false, false])
  expect(sure.isOpen).toBe(true)

  const open = pages.length
  expect(back(1, 'button')).toBe(false)
  expect([await latest, pages.length]).toEqual([false, open])
  const last = sure.ask()
  page.unmount()
  expect(await last).toBe(false)
})
