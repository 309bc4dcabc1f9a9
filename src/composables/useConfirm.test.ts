import { mount } from '@vue/test-utils'
import { beforeAll, expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { pageKey } from '@/platform/page'
import { back, openPage, pages, startPages, topPage } from '@/platform/pageStack'
import { useConfirm } from './useConfirm'

beforeAll(() => startPages({ entry: 'home', has: () => true, load: () => ({}) }))

function openDialog() {
  openPage('form')
  let sure: ReturnType<typeof useConfirm> | undefined
  const Page = defineComponent(() => {
    sure = useConfirm()
    return () => h('p')
  })
  const page = mount(Page, { global: { provide: { [pageKey as symbol]: topPage() } } })
  if (!sure) throw new Error('The dialog was not made')
  return { sure, page }
}

it('gives the answer of the button', async () => {
  const { sure } = openDialog()
  const asked = sure.ask()
  expect(sure.isOpen).toBe(true)
  sure.answer(true)
  expect([await asked, sure.isOpen]).toEqual([true, false])
})

it('is cancelled by a tap outside, a new question, going back and leaving', async () => {
  const { sure, page } = openDialog()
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
