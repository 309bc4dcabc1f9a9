import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/appEvents'
import { pageKey } from '@/platform/page'
import { relaunch, startPages, topPage, type PageQuery } from '@/platform/pageStack'
import Shell from './home.vue'

/** Every tab is a page that notes what the shell calls; the community isn't built. */
const { calls, tab } = vi.hoisted(() => {
  const calls: string[] = []
  const note = (name: string, moment: string) => (how?: object) => void calls.push(`${name} ${moment}${how ? JSON.stringify(how) : ''}`)
  const tab = (name: string) => ({
    methods: { load: note(name, 'load'), show: note(name, 'show'), hide: note(name, 'hide') },
    render: () => name,
  })
  return { calls, tab }
})
vi.mock('@/areas/feed/HomeFeed.vue', () => ({ default: tab('home') }))
vi.mock('@/pageTable', () => ({
  isBuilt: (address: string) => !address.includes('pages/com/'),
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

it('tells the tabs when they are first used, shown and hidden', async () => {
  const { tap } = await open()
  expect(calls).toEqual([])
  for (const name of ['消息', '消息', '首页', '消息']) await tap(name)
  expect(calls).toEqual([
    ...['news load', 'home hide', 'news show{"from":"tabbar"}'],
    ...['home load', 'news hide', 'home show{"from":"tabbar"}'],
    ...['home hide', 'news show{"from":"tabbar"}'],
  ])
})

it('begins with the tab of its address, or with home where there is no such tab', async () => {
  for (const [cur, name] of [['3', '消息'], ['4', '我的'], ['1', '首页'], ['2', '首页'], ['9', '首页'], ['x', '首页']] as const) {
    const { shell, current } = await open({ cur })
    expect([cur, current()]).toEqual([cur, name])
    shell.unmount()
  }
  await open({ cur: '3' })
  expect(calls.filter((call) => call === 'news load')).toHaveLength(2)
})

it('shows no tab without a page, and a page in place of the middle one', async () => {
  const { shell, current, tap } = await open()
  expect(shell.findAll('nav button').map((button) => button.text())).toEqual(['首页', '', '消息', '我的'])
  appEvents.emit('switchTab', 4)
  appEvents.emit('switchTab', 1)
  await flushPromises()
  expect(current()).toBe('我的')
  await tap('')
  expect([current(), topPage()?.route]).toEqual(['我的', 'pages/login/login-yzm'])
})
