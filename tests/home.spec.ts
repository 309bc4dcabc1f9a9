import type { Page } from '@playwright/test'
import { logIn, publish } from '../server/testing'
import { type Backend, button, expect, expectRoute, holdRequest, openRoute, shown, skipSplash, tapInDialog, test, waitUntilStable } from './app'
import { startLoggedIn } from './session'

test('a like is still shown after a restart', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const heart = page.getByRole('button', { name: '赞', pressed: false }).first()
  const card = page.locator('.feed-card').filter({ has: heart }).first()
  const name = await card.getByRole('button').first().getAttribute('aria-label')
  const likes = Number(await card.locator('.feed-like').innerText())
  await heart.click()
  const isLiked = async () => {
    const like = page.locator('.feed-card', { hasText: name ?? '' }).locator('.feed-like')
    await expect(like).toHaveText(String(likes + 1))
    await expect(like).toHaveAttribute('aria-pressed', 'true')
  }
  await isLiked()
  await page.reload()
  await isLiked()
})

test.describe('with a low resolution, which renders faster', () => {
  test.use({ deviceScaleFactor: 1 })

  test('the feed shows each card once and renders only those near the screen', async ({ page }) => {
    test.slow()
    let sent = 0
    page.on('response', async (response) => {
      if (response.url().endsWith('/cardList')) sent += ((await response.json()) as { data: string[] }).data.length
    })
    await page.goto('/')
    await page.locator('.feed-card').first().hover()

    const places = new Map<string, string>()
    const room = new Set<number>()
    for (let isAtEnd = false; !isAtEnd; await page.mouse.wheel(0, 700)) {
      isAtEnd = await page.getByText('没有更多了').isVisible()
      const { cards, elements } = await page.evaluate(() => ({
        elements: document.querySelectorAll('.feed-place *').length,
        cards: [...document.querySelectorAll<HTMLElement>('.feed-place')].map((place) => ({
          name: `${place.querySelector('img')?.src} ${place.querySelector('button')?.ariaLabel} ${place.querySelector('footer')?.innerText}`,
          at: `${place.offsetLeft} ${place.offsetTop}`,
          below: place.offsetHeight - (place.firstElementChild?.clientHeight ?? 0),
        })),
      }))
      expect(elements).toBeLessThan(300)
      for (const { name, at, below } of cards) {
        expect(places.get(name) ?? at, name).toBe(at)
        places.set(name, at)
        room.add(below)
      }
    }
    expect(places.size).toBe(sent)
    expect([...room], 'each card has the height that was calculated for it').toEqual([8])
  })
})

const feedCard = (page: Page, text: string) => shown(page).locator('.feed-card', { hasText: text })
const pictureOf = ({ address }: Backend) => ({ mediaUrl: `${address}/world/banban-camp.webp`, width: 4, height: 3 })

test('the feeds of all windows show the new title of an edited article', async ({ page, context, backend }) => {
  const me = await logIn(backend, '13800000003')
  await me.call('/articleInfo/add', { title: '旧标题', content: '<p>一</p>', coverImage: pictureOf(backend) })
  await startLoggedIn(page, backend, '13800000003')
  const other = await context.newPage()
  await skipSplash(other)
  await other.goto('/')
  await expect(feedCard(other, '旧标题')).toBeVisible()
  await feedCard(page, '旧标题').locator('.feed-cover').click()
  await button(page, '编辑').tap()
  await shown(page).getByPlaceholder('请输入标题').fill('新标题')
  await button(page, '修改').tap()
  await expectRoute(page, 'pages/home/article/index')
  await page.goBack()
  for (const window of [page, other]) await expect(feedCard(window, '新标题')).toBeVisible()
})

test('a post that was deleted meanwhile disappears from the feed when the user opens it', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000003')
  const id = await publish(author, { content: '发错了', images: [pictureOf(backend)] })
  await startLoggedIn(page, backend)
  await expect(feedCard(page, '发错了')).toBeVisible()
  await author.call('/dynamicInfo/delete', { id })
  await feedCard(page, '发错了').locator('.feed-cover').click()
  await tapInDialog(page, '返回')
  await expectRoute(page, 'pages/home/home')
  await expect(feedCard(page, '发错了')).toHaveCount(0)
})

test('the feed can be loaded again after an error', async ({ page }) => {
  await page.route('**/cardList', (route) => route.fulfill({ status: 502, body: '<html>' }), { times: 1 })
  await page.goto('/')
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.locator('.feed-card').first()).toBeVisible()
})

test('an iPhone reloads the feed when its connection returns, unless another page is open', async ({ browser, baseURL }) => {
  const phone = await browser.newContext({ baseURL, userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' })
  const page = await phone.newPage()
  const reconnect = async () => {
    const noticed = page.waitForEvent('requestfailed', (request) => request.method() === 'HEAD')
    await phone.setOffline(true)
    await noticed
    // Waits until the whole app has noticed that it is offline. This request fails after the requests with which the app checks the
    // connection.
    await page.evaluate(() => fetch('/', { method: 'HEAD' }).catch(() => {}))
    await phone.setOffline(false)
  }
  await skipSplash(page)
  await page.goto('/')
  await expect(page.locator('.feed-card').first()).toBeVisible()
  await openRoute(page, 'pages/home/index')
  await expectRoute(page, 'pages/home/index')
  await reconnect()
  await waitUntilStable(page.locator('.phone'))
  await expectRoute(page, 'pages/home/index')

  await page.goBack()
  await expectRoute(page, 'pages/home/home')
  const asked = page.waitForRequest('**/cardList')
  await reconnect()
  await asked
  await phone.close()
})

test.describe('with a splash screen', () => {
  test.use({ hasSplash: true })

  test('the splash screen appears before any script runs, and the first page loads below it', async ({ page }) => {
    const sendScript = await holdRequest(page, '**/assets/start-*.js')
    const sendPicture = await holdRequest(page, '**/advertInfo/getStartImg')
    await page.goto('/', { waitUntil: 'commit' })
    await expect(page.locator('.splash')).toHaveText('Lumeko')
    await expect(page.locator('.splash footer')).toBeInViewport()
    sendScript()
    await expect(page.locator('.feed-card').first()).toBeAttached()
    sendPicture()
    const skip = page.getByRole('button', { name: '跳过' })
    await expect(skip).toHaveText('跳过 3')
    await skip.click()
    await expect(page.locator('.splash')).toHaveCount(0)
  })
})
