import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { appEvents } from '@/appEvents'
import { openPage, pages, relaunch, startPages } from '@/platform/pageStack'
import * as storage from '@/platform/storage'
import { authBefore, goback, isLogin, jumpTo, switchTab } from './navigation'

const home = 'pages/home/home'
const routes = [home, 'pages/a/step1', 'pages/a/step2', 'pages/toHtml/toHtml', 'pages/login/login-yzm']
const open = () => pages.map(({ route }) => route)

beforeAll(() => startPages({ entry: home, has: (route) => routes.includes(route), load: () => ({}) }))
beforeEach(() => void relaunch(home))

it('opens an address according to its type', () => {
  jumpTo('/pages/a/step1?name=a%26b&id=7')
  expect(pages.at(-1)?.query).toEqual({ name: 'a&b', id: '7' })
  jumpTo('./step2', '')
  jumpTo('https://a.cn?x=1&y=2', '2')
  expect(open()).toEqual([home, 'pages/a/step1', 'pages/a/step2', 'pages/toHtml/toHtml'])
  expect(pages.at(-1)?.query).toEqual({ url: 'https://a.cn?x=1^y=2' })
  jumpTo('/pages/a/step1', 5)
  jumpTo('/pages/A/step1')
  expect(open()).toHaveLength(4)
})

it('opens a link outside the app, but never a script', () => {
  const opened = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  jumpTo('https://a.cn', 1)
  jumpTo(' JavaScript:alert(1)', 1)
  expect(opened).toHaveBeenCalledTimes(1)
})

it('goes back, or home if there are too few pages, unless the page refuses', () => {
  openPage('pages/a/step1')
  openPage('pages/a/step2')
  goback()
  expect(open()).toEqual([home, 'pages/a/step1'])
  goback(2)
  expect(open()).toEqual([home])
  relaunch('pages/a/step1')
  pages[0]?.backGuards.push(vi.fn().mockReturnValueOnce(true))
  goback()
  expect(open()).toEqual(['pages/a/step1'])
  goback()
  expect(open()).toEqual([home])
})

it('shows a tab of the home page, even if the home page is not open', async () => {
  const tabs: number[] = []
  const stop = appEvents.on('switchTab', (tab) => tabs.push(tab))
  openPage('pages/a/step1')
  openPage('pages/a/step2')
  switchTab({ index: 3 })
  switchTab()
  await nextTick()
  expect(open()).toEqual([home])
  expect(tabs).toEqual([3, 0])
  relaunch('pages/a/step1')
  switchTab({ index: 4 })
  expect(open()).toEqual([home])
  expect(pages[0]?.query).toEqual({ cur: '4' })
  expect(tabs).toEqual([3, 0])
  stop()
})

it('opens the login page only once for a guest', async () => {
  await expect(authBefore()).rejects.toThrow('用户未登录')
  expect(isLogin()).toBe(false)
  expect(open()).toEqual([home, 'pages/login/login-yzm'])
  storage.set('token', 'secret').catch(() => {})
  storage.set('sessionUserInfo', { userName: 'Amy' }).catch(() => {})
  expect(await authBefore()).toBe(true)
  expect(isLogin()).toBe(true)
})
