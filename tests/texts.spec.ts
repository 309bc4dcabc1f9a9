import type { Page } from '@playwright/test'
import { currentPage, expect, test } from './app'

test.use({ testApp: 'texts' })

const openText = (page: Page, html: string) => page.goto(`/#/text?html=${encodeURIComponent(html)}`)

const attack = `<p id="app" class="phone-panel" style="position: fixed; inset: 0; z-index: 9999; background: red">猫粮</p>
  <style>header { display: none }</style><script>window.isHacked = true</script><img src="/none" onerror="window.isHacked = true">
  <svg onload="window.isHacked = true"></svg><iframe srcdoc="<script>parent.isHacked = true</script>"></iframe>
  <form action="https://a.cn"><input name="password"><button>登录</button></form><a href="javascript:window.isHacked = true">看看</a>`

test('HTML of other users cannot run scripts, show forms or cover the app', async ({ page }) => {
  await openText(page, attack)
  const text = page.locator('.rich-text')
  await expect(text).toContainText('猫粮')
  await text.getByText('看看').dispatchEvent('click')
  await expect(text.locator('script, style, svg, iframe, form, input, button, [class], [id]')).toHaveCount(0)
  await expect.poll(() => text.locator('img').evaluate((image: HTMLImageElement) => image.complete)).toBe(true)
  expect(await page.evaluate(() => 'isHacked' in window)).toBe(false)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.page:not(.page-leave-active) h1')).toHaveText('home {}')
})

test('a link in a text can open only pages of the app and web pages', async ({ page }) => {
  for (const [href, shown] of [
    ['https://a.cn/?x=1&amp;y=2', 'viewer {"url":"https://a.cn/?x=1^y=2"}'],
    ['/pages/home/home?cur=3', 'home {"cur":"3"}'],
    ['/pages/nowhere/at-all', 'text'],
    ['tel:110', 'text'],
  ] as const) {
    await openText(page, `<a href="${href}"><b>${href}</b></a>`)
    await page.locator(`${currentPage} b`).click()
    await expect(page.locator(`${currentPage} h1`)).toHaveText(shown)
  }
})

test('a tap on a mention does not also tap the comment', async ({ page }) => {
  await page.goto('/#/comment')
  await page.getByText('@Amy').click()
  await expect(page.locator('output')).toHaveText('7')
  await page.getByAltText('微笑').click()
  await expect(page.locator('output')).toHaveText('7,row')
  await expect(page.getByText('<b>好</b>')).toBeVisible()
})
