import type { Page } from '@playwright/test'
import { expect, fingerOn, test, top } from './app'

test.use({ testApp: 'parts' })

const open = (page: Page, route: string, query: Record<string, string> = {}) => page.goto(`/#/${route}?${new URLSearchParams(query).toString().replaceAll('+', '%20')}`)

interface ListServer {
  isDown: boolean
  asked: string[]
}
const asked = (page: Page) => page.evaluate(() => (window as unknown as { server: ListServer }).server.asked.splice(0))
const setDown = (page: Page, isDown: boolean) => page.evaluate((is) => ((window as unknown as { server: ListServer }).server.isDown = is), isDown)

test('a list fills the screen, goes on at its end and lets the user try again after a failure', async ({ page }) => {
  await open(page, 'list')
  await expect(page.getByText('row 19')).toBeAttached()
  await expect.poll(() => asked(page)).toEqual(['first 1', 'second 1', 'first 2'])

  await setDown(page, true)
  await page.mouse.move(180, 400)
  await page.mouse.wheel(0, 5000)
  const retry = page.getByRole('button', { name: '点击重试' })
  await expect(retry).toBeVisible()
  expect(await asked(page)).toEqual(['first 3'])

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
  expect(await asked(page)).toEqual(['first 3', 'first 4', 'first 5'])

  await page.getByRole('button', { name: 'other tab' }).evaluate((tab) => (tab as HTMLElement).click())
  await expect.poll(() => asked(page)).toEqual(['second 2'])
})

test('pulling the page down asks the list in sight again', async ({ page }) => {
  await open(page, 'list')
  await expect(page.getByText('row 19')).toBeAttached()
  await asked(page)
  const finger = await fingerOn(page)
  await finger.down(180, 200)
  for (let y = 220; y <= 400; y += 20) await finger.move(180, y)
  await finger.up()
  await expect.poll(() => asked(page)).toContain('first 1')
  await expect(page.locator('.van-pull-refresh__head > .spinner')).toHaveCount(0)
})

const attack = `<p id="app" class="phone-panel" style="position: fixed; inset: 0; z-index: 9999; background: red">猫粮</p>
  <style>header { display: none }</style><script>window.isHacked = true</script><img src="/none" onerror="window.isHacked = true">
  <svg onload="window.isHacked = true"></svg><iframe srcdoc="<script>parent.isHacked = true</script>"></iframe>
  <form action="https://a.cn"><input name="password"><button>登录</button></form><a href="javascript:window.isHacked = true">看看</a>`

test('a foreign text shows its words, and neither runs nor asks nor covers the app', async ({ page }) => {
  await open(page, 'text', { html: attack })
  const text = page.locator('.rich-text')
  await expect(text).toContainText('猫粮')
  await text.getByText('看看').dispatchEvent('click')
  await expect(text.locator('script, style, svg, iframe, form, input, button, [class], [id]')).toHaveCount(0)
  expect(await page.evaluate(() => 'isHacked' in window)).toBe(false)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.page:not(.page-leave-active) h1')).toHaveText('home {}')
})

test('a link in a text opens a page of the app or the viewer, and nothing else', async ({ page }) => {
  for (const [href, shown] of [
    ['https://a.cn/?x=1&amp;y=2', 'viewer {"url":"https://a.cn/?x=1^y=2"}'],
    ['/pages/home/home?cur=3', 'home {"cur":"3"}'],
    ['/pages/nowhere/at-all', 'text'],
    ['tel:110', 'text'],
  ] as const) {
    await open(page, 'text', { html: `<a href="${href}"><b>${href}</b></a>` })
    await page.locator(`${top} b`).click()
    await expect(page.locator(`${top} h1`)).toHaveText(shown)
  }
})

test('a tap on a name in a comment does not reach the row', async ({ page }) => {
  await open(page, 'comment')
  await page.getByText('@Amy').click()
  await expect(page.locator('output')).toHaveText('7')
  await page.getByAltText('微笑').click()
  await expect(page.locator('output')).toHaveText('7,row')
  await expect(page.getByText('<b>好</b>')).toBeVisible()
})

test('a page that is done takes no more taps until it is gone', async ({ page }) => {
  await open(page, 'form')
  const save = page.getByText('save')
  const other = await page.getByText('tapped 0').boundingBox()
  await save.click()
  await page.mouse.click((other?.x ?? 0) + 5, (other?.y ?? 0) + 5)
  await expect(page.getByText('tapped 0')).toBeVisible()
  await expect(page.locator('.page:not(.page-leave-active) h1')).toHaveText('home {}')
})
