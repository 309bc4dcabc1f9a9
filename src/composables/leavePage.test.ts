import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { notice } from '@/platform/notices'
import { back, openPage, pages, relaunch, startPages, topPage, type OpenPage } from '@/platform/pageStack'
import { leavePage } from './leavePage'

const home = 'pages/home/home'
const open = () => pages.map(({ route }) => route)
let form: OpenPage | undefined

beforeAll(() => startPages({ entry: home, has: (route) => route !== 'nowhere', load: () => ({}) }))
beforeEach(() => {
  vi.useFakeTimers()
  relaunch(home)
  openPage('form')
  form = topPage()
})
afterEach(() => vi.useRealTimers())

const isStep = ({ route }: OpenPage) => ['second', 'third'].includes(route)

function leave(farewell: Parameters<typeof leavePage>[1]) {
  if (form) void leavePage(form, farewell)
}

it('shows the message, ignores further taps and goes back once, without asking the user', async () => {
  form?.backGuards.push(() => true)
  leave({ message: '保存成功', wait: 500 })
  leave({ wait: 0 })
  expect(notice.text).toBe('保存成功')
  expect(form?.isLeaving).toBe(true)
  await vi.advanceTimersByTimeAsync(499)
  expect(open()).toEqual([home, 'form'])
  await vi.advanceTimersByTimeAsync(5000)
  expect(open()).toEqual([home])
})

it('opens the next page in place of the closed page, or just goes back if the next page does not exist', async () => {
  leave({ next: ['circle', { id: '7' }] })
  await vi.runAllTimersAsync()
  expect(open()).toEqual([home, 'circle'])
  expect(topPage()?.query).toEqual({ id: '7' })
  form = topPage()
  leave({ next: ['nowhere'] })
  await vi.runAllTimersAsync()
  expect(open()).toEqual([home])
})

it('closes all steps of a form', async () => {
  for (const next of [undefined, ['circle'] as [string]]) {
    relaunch(home)
    ;['first', 'second', 'third'].forEach((step) => openPage(step))
    pages.forEach(({ backGuards }) => backGuards.push(() => true))
    form = topPage()
    leave({ next, alsoCloses: isStep })
    await vi.runAllTimersAsync()
    expect(open()).toEqual([home, 'first', ...(next ?? [])])
  }
})

it('closes a page that is covered by other pages when the user returns to it', async () => {
  leave({ wait: 500 })
  openPage('chat')
  openPage('user')
  await vi.runAllTimersAsync()
  back()
  await vi.runAllTimersAsync()
  expect(open()).toEqual([home, 'form', 'chat'])
  back()
  await vi.runAllTimersAsync()
  expect(open()).toEqual([home])
})

it('if the user has gone back already, shows the message and closes the remaining steps, but does not open the next page', async () => {
  for (const goesEarly of [true, false]) {
    relaunch(home)
    ;['second', 'list', 'second', 'third'].forEach((step) => openPage(step))
    const last = topPage() as OpenPage
    if (goesEarly) back()
    const isThere = leavePage(last, { message: '保存成功', next: ['circle'], alsoCloses: isStep })
    if (!goesEarly) back()
    expect(notice.text).toBe('保存成功')
    expect(await isThere).toBe(false)
    await vi.advanceTimersByTimeAsync(0)
    expect(open()).toEqual([home, 'second', 'list'])
    back()
    await vi.advanceTimersByTimeAsync(0)
    expect(open()).toEqual([home])
    notice.text = ''
  }
})
