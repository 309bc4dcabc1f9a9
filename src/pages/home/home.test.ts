import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/appEvents'
import { onBackPress, onHide, onShow, pageKey, usePage } from '@/platform/page'
import { back, openPage, refusesBack, relaunch, startPages, topPage, type PageQuery } from '@/platform/pageStack'
import Shell from './home.vue'

/** Each tab is a component that records its events in `calls`. */
const { calls, tab } = vi.hoisted(() => {
  const calls: string[] = []
  const tab = (name: string) => ({
    setup() {
      const page = usePage()
      onShow(() => calls.push(`${name} ${page.isSeen ? 'shown' : 'unseen'}`))
      onHide(() => calls.push(`${name} hidden`))
      onBackPress(() => calls.push(`${name} asked`) > 0)
      page.title = name
    },
    methods: { load: () => calls.push(`${name} load`) },
    render: () => name,
  })
  return { calls, tab }
})
vi.mock('@/areas/feed/HomeFeed.vue', () => ({ default: tab('home') }))
vi.mock('@/pageTable', () => ({
  optionsOf: () => ({}),
  pageTable: { load: (route: string) => Promise.resolve(tab(route.split('/')[1] ?? '')) },
}))

const pinia = createPinia()
startPages({ entry: 'pages/home/home', has: () => true, load: () => ({}) })
beforeEach(() => void calls.splice(0))

async function open(query?: PageQuery) {
  relaunch('pages/home/home', query)
  const shell = mount(Shell, { global: { plugins: [pinia], provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  const current = () => shell.find('[aria-current]').text()
  const tap = async (name: string) => {
    await shell.findAll('nav button').find((button) => button.text() === name)?.trigger('click')
    await flushPromises()
  }
  return { shell, current, tap }
}

it('tells a tab when it is tapped for the first time, shown and hidden', async () => {
  const { tap } = await open()
  for (const name of ['消息', '消息', '首页', '消息']) await tap(name)
  expect(calls).toEqual([
    'home shown',
    'news load', 'home hidden', 'news shown',
    'home load', 'news hidden', 'home shown',
    'home hidden', 'news shown',
  ])
})

it('tells only the open tab when another page covers the home page, and asks only this tab before going back', async () => {
  const { tap } = await open()
  await tap('消息')
  calls.length = 0
  const shell = topPage()
  openPage('pages/login/login-yzm')
  await flushPromises()
  back()
  await flushPromises()
  expect(shell && refusesBack(shell, 'button')).toBe(true)
  expect(calls).toEqual(['news hidden', 'news shown', 'news asked'])
  expect(shell?.title).toBe('news')
})

it('opens the tab from the address, or the first tab if the address has no valid one', async () => {
  for (const [cur, name] of [['3', '消息'], ['4', '我的'], ['1', '社区'], ['2', '首页'], ['9', '首页'], ['x', '首页']] as const) {
    const { shell, current } = await open({ cur })
    expect(current(), `the tab for cur=${cur}`).toBe(name)
    shell.unmount()
  }
  await open({ cur: '3' })
  expect(calls.filter((call) => call === 'news load')).toHaveLength(2)
})

it('opens a page instead of a tab when the middle button is tapped', async () => {
  const { shell, current, tap } = await open()
  expect(shell.findAll('nav button').map((button) => button.text())).toEqual(['首页', '社区', '', '消息', '我的'])
  appEvents.emit('switchTab', 4)
  await flushPromises()
  expect(current()).toBe('我的')
  await tap('')
  expect(topPage()?.route).toBe('pages/login/login-yzm')
  expect(current()).toBe('我的')
})
