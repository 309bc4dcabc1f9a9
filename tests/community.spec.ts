import { button, expect, expectRoute, shown, test, touchInput, waitForScroll } from './app'
import { startLoggedIn } from './session'

test('the community page leads to its areas, and keeps its scroll position', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.getByRole('button', { name: '社区' }).click()
  const community = page.locator('.home-tab.is-shown')
  await expect(community.locator('.hot-circle h3')).toHaveCount(2)
  await expect(community.locator('.partners strong')).toHaveCount(3)
  const entries = { 友圈: 'pages/circle/circle', 问答社区: 'pagesSub/forum/index', 群聊广场: 'chatSub/group/square', 话题广场: 'pagesSub/topic/index', 百科全书: 'pages/trends/index/index' }
  for (const [name, route] of Object.entries(entries)) {
    await button(page, name).tap()
    await expectRoute(page, route)
    await page.goBack()
  }

  await community.locator('.feed-card').first().hover()
  const list = community.locator('.feed-screen > .scroll-area')
  await waitForScroll(list, () => page.mouse.wheel(0, 1200))
  await expect(community.locator('.hot-circle').first()).not.toBeInViewport()
  const card = await community.locator('.feed-text').evaluateAll((texts) => texts.findIndex((text) => text.getBoundingClientRect().top > 150))
  const { x = 0, y = 0 } = (await community.locator('.feed-text').nth(card).boundingBox()) ?? {}
  const place = () => list.evaluate((box) => box.scrollTop)
  const before = await place()
  await page.mouse.click(x + 20, y + 10)
  await expect(shown(page)).not.toHaveAttribute('data-route', 'pages/home/home')
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
  expect(await place()).toBe(before)
})

test('a guest who logs in from the community page returns to the same post', async ({ page, backend }) => {
  for (const call of ['topHotList', 'cardList']) await page.route(`**/${call}`, (route) => route.fulfill({ status: 502, body: '' }), { times: 1 })
  await page.goto('/#/pages/com/com')
  await shown(page).getByRole('button', { name: '点击重试' }).click()
  await expect(page.locator('.hot-circle h3')).toHaveCount(2)
  await expect(shown(page).getByText('养宠搭子')).toHaveCount(0)
  const card = page.locator('.feed-card').filter({ hasText: (await page.locator('.feed-text').last().textContent()) ?? '' })
  const heart = card.getByRole('button', { name: '赞' })
  // Scrolls the button into view without tapping it.
  await heart.click({ trial: true })
  const place = await card.boundingBox()
  await heart.click()
  await shown(page).getByPlaceholder('请输入手机号').fill('13800000009')
  await page.keyboard.press('Enter')
  await page.getByRole('dialog').getByRole('button', { name: '同意并继续' }).click()
  await expect(shown(page)).toContainText('已发送验证码')
  await page.keyboard.type(backend.smsCode)
  await expect(shown(page).getByText('养宠搭子')).toBeAttached()
  await expect.poll(() => card.boundingBox()).toEqual(place)
})

test('the encyclopedia loads each category once, and renders only visible articles', async ({ page }) => {
  const asked: string[] = []
  const pages: number[] = []
  page.on('request', (request) => {
    if (!request.url().endsWith('/getCategoryList')) return
    const { type, pageNo } = request.postDataJSON() as { type: string; pageNo: number }
    if (pageNo === 1) asked.push(type)
    pages.push(pageNo)
  })
  await page.goto('/#/pages/trends/index/index')
  await expect(page.getByText('置顶')).toBeVisible()
  expect(pages).toEqual([1])

  // Taps the middle of the row, because not only the title must react to taps.
  await shown(page).getByRole('article').first().tap()
  await expect(page).toHaveURL(/home\/article\/index/)
  await page.goBack()
  const finger = await touchInput(page)
  await finger.down(320, 500)
  for (const x of [280, 220, 160, 100]) await finger.move(x, 500)
  await finger.up()
  await expect(page.getByRole('tab', { name: '养猫', selected: true })).toBeVisible()
  await expect(page.locator('.swipe-panes > div').nth(1)).toBeInViewport({ ratio: 1 })
  for (const name of ['美食', '推荐', '美食']) {
    await page.getByRole('tab', { name }).click()
    await expect(page.getByRole('tab', { name, selected: true })).toBeVisible()
    await expect(page.locator('.swipe-panes > div').nth(name === '推荐' ? 0 : 6)).toBeInViewport({ ratio: 1 })
  }
  expect(asked).toEqual(['-1', '1', '6'])

  await page.getByRole('tab', { name: '推荐' }).click()
  const list = page.locator('.cate-item').first()
  await expect(list).toBeInViewport()
  await list.hover({ position: { x: 100, y: 100 } })
  const seen = new Set<string>()
  for (let isAtEnd = false; !isAtEnd; await page.mouse.wheel(0, 500)) {
    isAtEnd = await list.getByText('没有更多了').isVisible()
    const titles = await list.locator('.article-title').allInnerTexts()
    expect(titles.length).toBeLessThan(25)
    for (const title of titles) seen.add(title)
  }
  expect(seen.size).toBeGreaterThan(30)
})
