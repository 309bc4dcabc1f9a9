import type { Page } from '@playwright/test'
import { button, currentPage, expect, shown, test } from './app'
import { startLoggedIn } from './session'

test.use({ serviceWorkers: 'allow' })
// The phone first fetches the whole app.
test.describe.configure({ timeout: 180_000 })

/** The worker has taken over, with all that it keeps. */
const isKept = (page: Page) => page.waitForFunction(() => navigator.serviceWorker.controller)

test('after one visit the app starts without a network and shows what it knows, until the logout', async ({ page, context, backend }) => {
  await startLoggedIn(page, backend)
  /** Posts with one picture; a video opens elsewhere. */
  const cards = page.locator(`${currentPage} .feed-card:not(:has(.feed-badge))`)
  const first = await cards.first().innerText()
  await cards.first().locator('.feed-cover').click()
  const text = page.locator(`${currentPage} :is(.post-text, .article-body)`)
  // Before that the page only knows what its card has said.
  await expect(button(page, '分享').first()).toBeVisible()
  const read = await text.innerText()
  await page.goBack()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  const own = page.locator('.home-tab.is-shown')
  for (const part of [/\d关注/, /[1-9]\d*收藏/, /\d话题/, '我是卖家']) await expect(own).toContainText(part)
  const counts = await own.innerText()
  await isKept(page)

  await context.setOffline(true)
  await page.goto('/')
  await expect(cards.first()).toHaveText(first, { useInnerText: true })
  await cards.first().locator('.feed-cover').click()
  await expect(text).toHaveText(read, { useInnerText: true })
  await page.goBack()
  // This one was never opened.
  await cards.nth(1).locator('.feed-cover').click()
  await expect(shown(page).getByText('网络连接断开，请检查网络设置')).toBeVisible()
  await expect(shown(page).getByText('点击重试')).toBeInViewport()
  await page.goBack()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(own).toHaveText(counts, { useInnerText: true })

  await page.goto('/#/pagesSub/setting/setting')
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => page.evaluate(() => caches.has('replies'))).toBe(false)
})

test('a phone that saves data starts the app without a network, too, and has fetched only what it needs', async ({ page, context }) => {
  await context.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
  await page.goto('/')
  const first = page.locator(`${currentPage} .feed-card`).first()
  const shownThere = await first.innerText()
  await isKept(page)
  // The cards are kept when the app is idle. On a busy machine that may be after the worker has taken over.
  await expect.poll(() => page.evaluate(async () => (await (await caches.open('replies')).keys()).some(({ url }) => url.includes('cardList')))).toBe(true)
  await context.setOffline(true)
  await page.goto('/')
  await expect(first).toHaveText(shownThere, { useInnerText: true })
  const kept = await page.evaluate(async () => Promise.all((await caches.keys()).map(async (name) => (await (await caches.open(name)).keys()).length)))
  expect(Math.max(...kept)).toBeLessThan(30)
})

test('a tapped notification opens its page, in the open app and in one that it starts', async ({ page, context }) => {
  await context.grantPermissions(['notifications'])
  await page.goto('/')
  await isKept(page)
  const payload = { busType: 1, busId: 'x' }
  await context.serviceWorkers()[0]?.evaluate(async (data) => {
    const { registration } = globalThis as unknown as ServiceWorkerGlobalScope
    await registration.showNotification('Lumeko', { data })
    const [notification] = await registration.getNotifications()
    if (notification) dispatchEvent(new NotificationEvent('notificationclick', { notification }))
  }, payload)
  await expect(page).toHaveURL(/\/#\/pages\/dynamicInfo\/index\?busId=x$/)
  await page.goto('about:blank')
  await page.goto(`/?opened=${encodeURIComponent(JSON.stringify(payload))}`)
  await expect(page).toHaveURL(/\/#\/pages\/dynamicInfo\/index\?busId=x$/)
})
