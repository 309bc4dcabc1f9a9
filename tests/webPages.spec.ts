import { button, expect, expectRoute, openRoute, shown, test } from './app'

test('a web page cannot access the app, and addresses such as "javascript:" are not opened', async ({ page, backend }) => {
  const html = `<p>${'<script>document.write(location.search); try { parent.document.title = "taken" } catch { document.write(" apart") }</script>'}</p>`
  await page.route('http://pets.example/**', (route) => route.fulfill({ contentType: 'text/html', body: html }))
  const open = (url: string) => page.goto(`/#/pages/toHtml/toHtml?url=${encodeURIComponent(url)}`)
  await open('http://pets.example/a?x=1^y=2')
  await expect(page.frameLocator('iframe').locator('p')).toHaveText('?x=1&y=2 apart')
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page).toHaveURL(/pages\/home\/home$/)

  for (const address of ['javascript:alert(1)', `blob:${backend.address}/x`, 'data:text/html,x']) {
    await open(address)
    await expect(shown(page).getByRole('button', { name: '关闭' })).toBeVisible()
    await expect(page.locator('iframe')).toHaveCount(0)
  }
})

test('links that were followed in a web page do not stay in the history', async ({ page }) => {
  const bodies: Record<string, string> = { '/a': '<a href="/b">更多</a>', '/b': '没有了' }
  await page.route('http://pets.example/**', (route) => route.fulfill({ contentType: 'text/html; charset=utf-8', body: bodies[new URL(route.request().url()).pathname] }))
  await page.goto('/#/pages/home/home')
  await openRoute(page, 'pages/circle/circle')
  await expectRoute(page, 'pages/circle/circle')
  await openRoute(page, 'pages/toHtml/toHtml?url=http://pets.example/a')
  await page.frameLocator('iframe').getByRole('link').tap()
  await expect(page.frameLocator('iframe').getByText('没有了')).toBeVisible()
  await button(page, '关闭').tap()
  await expect(page).toHaveURL(/circle$/)
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
})
