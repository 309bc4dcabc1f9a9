import type { Page } from '@playwright/test'
import { currentPage, expect, middleOf, shown, test, touchInput } from './app'

test.use({ testApp: 'pageStack' })

const title = (page: Page) => page.locator(`${currentPage} h1`)
const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).click()
const openPage = (page: Page, route: string) => page.evaluate((to) => (window as unknown as { stack: { openPage(route: string): void } }).stack.openPage(to), route)
/** Returns the events of all pages since the previous call of this function. */
const newEvents = (page: Page) => page.evaluate(() => (window as unknown as { log: string[] }).log.splice(0))

test('pages keep their state, and get their events in order', async ({ page }) => {
  await page.goto('/')
  await page.getByLabel('home').fill('typed')
  await page.locator('.scroll-area').evaluate((box) => (box.scrollTop = 300))
  expect(await newEvents(page)).toEqual(['home load', 'home show'])
  await openPage(page, 'list')
  await expect(title(page)).toHaveText('list {}')
  expect(await newEvents(page)).toEqual(['home hide', 'list load', 'list show'])
  await page.goBack()
  await expect(title(page)).toHaveText('home {}')
  expect(await newEvents(page)).toEqual(['list unload', 'home show'])
  await expect(page.locator('.page')).toHaveCount(1)
  expect(await page.locator('.scroll-area').evaluate((box) => box.scrollTop)).toBe(300)
  await expect(page.getByLabel('home')).toHaveValue('typed')
})

test('the address contains the page and its exact parameters', async ({ page, context }) => {
  await page.goto('/')
  await tap(page, 'list')
  const shown = 'list {"of":"a&b=c?d#e%"}'
  await expect(title(page)).toHaveText(shown)
  await page.reload()
  await expect(title(page)).toHaveText(shown)
  await page.goBack()
  await expect(title(page)).toHaveText('home {}')
  await page.goForward()
  await expect(title(page)).toHaveText(shown)
  const shared = await context.newPage()
  await shared.goto(page.url())
  await expect(title(shared)).toHaveText(shown)
  const lost = await context.newPage()
  await lost.goto('/#/nowhere?x=1')
  await expect(title(lost)).toHaveText('home {}')
})

test('a page can refuse to be closed', async ({ page }) => {
  await page.goto('/')
  await tap(page, 'form')
  await page.getByLabel('form').fill('half a sentence')
  for (const leave of [() => page.goBack(), () => tap(page, 'back')]) {
    await leave()
    await expect(page.getByLabel('form')).toHaveValue('half a sentence')
    await expect(page).toHaveURL(/#\/form$/)
  }
  await page.goBack()
  await expect(title(page)).toHaveText('home {}')
  await expect(page).toHaveURL(/#\/home$/)
})

test('a swipe back on an iPhone closes a page, but not a call', async ({ page }) => {
  await page.addInitScript(() => Object.assign(window, { phoneSettings: { platform: 'ios' } }))
  await page.goto('/#/list')
  await openPage(page, 'call')
  await page.goBack()
  await expect(page).toHaveURL(/#\/call$/)
  await expect(title(page)).toContainText('call')
  await tap(page, 'back')
  await expect(title(page)).toContainText('list')
  await tap(page, 'list')
  await page.goBack()
  await expect(page.locator('.page')).toHaveCount(1)
})

test('going back closes an open sheet before the page', async ({ page }) => {
  await page.goto('/')
  await tap(page, 'list')
  await tap(page, 'sheet')
  await newEvents(page)
  await page.goBack()
  await expect(page.locator('.sheet')).toHaveCount(0)
  await expect(title(page)).toContainText('list')
  expect(await newEvents(page)).toEqual(['sheet closed'])
  await expect(page).toHaveURL(/#\/list/)
  await tap(page, 'sheet')
  await tap(page, 'back')
  await expect(title(page)).toHaveText('home {}')
  await expect(page.locator('.sheet')).toHaveCount(0)
})

test('a double tap opens or closes only one page', async ({ page }) => {
  await page.goto('/')
  const tapTwice = (name: string) => shown(page).getByRole('button', { name, exact: true }).dblclick()
  const pages = page.locator('.page')
  await tapTwice('list')
  await expect(pages).toHaveCount(2)
  await tap(page, 'list')
  await expect(pages).toHaveCount(3)
  await tapTwice('back')
  await expect(pages).toHaveCount(2)
})

test('a touch that begins on one page does not tap anything on the next page', async ({ page }) => {
  await page.goto('/')
  const finger = await touchInput(page)
  await finger.down(...(await middleOf(page.getByRole('button', { name: 'list' }))))
  await openPage(page, 'form')
  await page.waitForTimeout(350)
  await finger.up()
  await page.waitForTimeout(350)
  await expect(title(page)).toContainText('form')
  await tap(page, 'list')
  await expect(title(page)).toContainText('list')
})

test('focusing a field while its page slides in does not scroll the app', async ({ page }) => {
  await page.goto('/')
  const moved = await page.evaluate(async () => {
    ;(window as unknown as { stack: { openPage(route: string): void } }).stack.openPage('form')
    await new Promise(requestAnimationFrame)
    document.querySelector<HTMLElement>('[aria-label=form]')?.focus()
    return document.querySelector('.phone')?.scrollLeft
  })
  await expect(page.getByLabel('form')).toBeFocused()
  expect(moved).toBe(0)
})

test('a page that loads too late does not open over the current page', async ({ page }) => {
  await page.goto('/')
  await tap(page, 'late')
  await tap(page, '返回')
  await tap(page, 'list')
  await page.evaluate(() => (window as unknown as { arrive: () => void }).arrive())
  await expect(title(page)).toContainText('list')
  expect((await newEvents(page)).join()).not.toContain('late')
})

test('a broken page does not affect other pages', async ({ page }) => {
  await page.goto('/#/broken')
  await expect(page.getByText('页面没有打开')).toBeVisible()
  await tap(page, '返回')
  await tap(page, 'list')
  await expect(title(page)).toContainText('list')
})

test('many quick page changes end on the last page', async ({ page }) => {
  await page.goto('/')
  await page.evaluate(() => {
    const { openPage, back, replacePage, relaunch } = (window as unknown as { stack: Record<string, (...values: unknown[]) => void> }).stack
    for (let round = 0; round < 5; round++) openPage?.('list', { n: String(round) })
    back?.(3)
    replacePage?.('form')
    relaunch?.('home')
    openPage?.('list', { n: 'last' })
  })
  await expect(page).toHaveURL(/#\/list\?n=last$/)
  await expect(title(page)).toHaveText('list {"n":"last"}')
  await page.goBack()
  await expect(title(page)).toHaveText('home {}')
  await expect(page).toHaveURL(/#\/home$/)
})

test('a replaced page does not come back, even if the browser history is slow', async ({ page }) => {
  await page.addInitScript(() => {
    const { go } = history
    history.go = (steps) => void setTimeout(() => go.call(history, steps), 700)
  })
  await page.goto('/')
  await tap(page, 'list')
  await tap(page, 'form')
  await page.evaluate(() => (window as unknown as { stack: Record<string, (...values: unknown[]) => void> }).stack.replacePage?.('call', {}, 2))
  await expect(page).toHaveURL(/#\/call$/)
  await page.goBack()
  await expect(title(page)).toHaveText('home {}')
})

test('a page that is about to close ignores taps', async ({ page }) => {
  await page.goto('/')
  await openPage(page, 'saving')
  await page.getByText('tapped 0').click()
  const place = await middleOf(page.getByText('tapped 1'))
  await page.getByText('save').click()
  await page.mouse.click(...place)
  await expect(page.getByText('tapped 1')).toBeVisible()
  await expect(title(page)).toHaveText('home {}')
})
