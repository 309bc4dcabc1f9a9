import type { Page } from '@playwright/test'
import { expect, test, touchInput } from './app'

test.use({ testApp: 'pagedList' })

interface ListServer {
  isDown: boolean
  requests: string[]
}
/** Returns the requests since the previous call, such as "first 2" (page 2 of the first list). */
const newRequests = (page: Page) => page.evaluate(() => (window as unknown as { server: ListServer }).server.requests.splice(0))
const setDown = (page: Page, isDown: boolean) => page.evaluate((is) => ((window as unknown as { server: ListServer }).server.isDown = is), isDown)

test('a list loads more rows at its end, and the user can try again after an error', async ({ page }) => {
  await page.goto('/#/lists')
  await expect(page.getByText('row 19')).toBeAttached()
  await expect.poll(() => newRequests(page)).toEqual(['first 1', 'second 1', 'first 2'])

  await setDown(page, true)
  await page.mouse.move(180, 400)
  await page.mouse.wheel(0, 5000)
  const retry = page.getByRole('button', { name: '点击重试' })
  await expect(retry).toBeVisible()
  expect(await newRequests(page)).toEqual(['first 3'])

  await setDown(page, false)
  await retry.click()
  await expect(page.getByText('row 29')).toBeAttached()
  for (const last of [39, 44]) {
    await page.mouse.wheel(0, 5000)
    await expect(page.getByText(`row ${last}`)).toBeAttached()
  }
  await page.mouse.wheel(0, 5000)
  await expect(page.getByText('没有更多了').first()).toBeInViewport()
  await expect(page.getByRole('button', { name: '返回' })).toBeInViewport()
  expect(await newRequests(page)).toEqual(['first 3', 'first 4', 'first 5'])

  await page.getByRole('button', { name: 'other tab' }).evaluate((tab) => (tab as HTMLElement).click())
  await expect.poll(() => newRequests(page)).toEqual(['second 2'])
})

test('pulling the page down reloads the visible list', async ({ page }) => {
  await page.goto('/#/lists')
  await expect(page.getByText('row 19')).toBeAttached()
  await newRequests(page)
  const finger = await touchInput(page)
  await finger.down(180, 200)
  for (let y = 220; y <= 400; y += 20) await finger.move(180, y)
  await finger.up()
  await expect.poll(() => newRequests(page)).toContain('first 1')
  await expect(page.locator('.van-pull-refresh__head > .spinner')).toHaveCount(0)
})
