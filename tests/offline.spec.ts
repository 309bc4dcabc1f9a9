import type { Page } from '@playwright/test'
import { button, currentPage, expect, shown, test } from './app'
import { startLoggedIn } from './session'

test.use({ serviceWorkers: 'allow' })
// The tests need more time than usual, because they wait until the phone has stored the whole app.
test.describe.configure({ timeout: 180_000 })

/** Waits until the service worker is active. By then it has stored the app. */
const waitForWorker = (page: Page) => page.waitForFunction(() => navigator.serviceWorker.controller)

test('the app starts offline with the stored data, which is deleted when the user logs out', async ({ page, context, backend }) => {
  await startLoggedIn(page, backend)
  /** Leaves out videos, which have a badge and open on another page. */
  const cards = page.locator(`${currentPage} .feed-card:not(:has(.feed-badge))`)
  const first = await cards.first().innerText()
  await cards.first().locator('.feed-cover').click()
  const text = page.locator(`${currentPage} :is(.post-text, .article-body)`)
  // This button appears when the post is loaded. Until then, the page shows only the data of the card.
  await expect(button(page, '分享').first()).toBeVisible()
  const read = await text.innerText()
  await page.goBack()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  const own = page.locator('.home-tab.is-shown')
  for (const part of [/\d关注/, /[1-9]\d*收藏/, /\d话题/, '我是卖家']) await expect(own).toContainText(part)
  const counts = await own.innerText()
  await waitForWorker(page)

  await context.setOffline(true)
  await page.goto('/')
  await expect(cards.first()).toHaveText(first, { useInnerText: true })
  await cards.first().locator('.feed-cover').click()
  await expect(text).toHaveText(read, { useInnerText: true })
  await page.goBack()
  // This post was never opened, so it is not stored.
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

test('the app also starts offline on a phone with data saver, which stores fewer files', async ({ page, context }) => {
  await context.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
  await page.goto('/')
  const first = page.locator(`${currentPage} .feed-card`).first()
  const text = await first.innerText()
  await waitForWorker(page)
  // The app may store the cards after the service worker is active. So the test waits for the stored cards.
  await expect.poll(() => page.evaluate(async () => (await (await caches.open('replies')).keys()).some(({ url }) => url.includes('cardList')))).toBe(true)
  await context.setOffline(true)
  await page.goto('/')
  await expect(first).toHaveText(text, { useInnerText: true })
  const kept = await page.evaluate(async () => Promise.all((await caches.keys()).map(async (name) => (await (await caches.open(name)).keys()).length)))
  expect(Math.max(...kept)).toBeLessThan(30)
})

test('a tapped notification opens its page, even if the app was closed', async ({ page, context }) => {
  await context.grantPermissions(['notifications'])
  await page.goto('/')
  await waitForWorker(page)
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
