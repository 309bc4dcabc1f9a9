import type { DynamicInfo } from '../src/api/dynamic'
import { logIn, post, publish } from '../server/testing'
import { expect, expectRoute, holdRequest, middleOf, openRoute, refuse, shown, test } from './app'
import { startLoggedIn } from './session'

const homeAddress = (id: string) => `/#/pages/my/my-info?id=${id}`
const detailAddress = (id: string) => `/#/pagesSub/user/detail?id=${id}`

test('a mention leads to the page of the user, where two taps follow the user only once', async ({ page, backend }) => {
  const { userInfo: laozhou } = await logIn(backend, '13800000004')
  const me = await logIn(backend, '13899990001')
  const name = `@${laozhou.userName}`
  const id = await publish(me, { content: `<u>${laozhou.userName}</u>来遛狗`, mentionList: [{ userId: laozhou.userId, userName: laozhou.userName }] })
  await startLoggedIn(page, backend, '13899990001')
  await page.goto(`/#/pages/dynamicInfo/index?busId=${id}`)
  await shown(page).getByRole('link', { name }).tap()
  await expectRoute(page, 'pages/my/my-info')
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText(laozhou.userName)

  const fans = shown(page).locator('.person-figures > :has-text("粉丝")')
  await expect(fans).toHaveText(/^\d/)
  const before = parseInt(await fans.innerText())
  let requests = 0
  page.on('request', (request) => (requests += Number(request.url().endsWith('/attentionInfo/add'))))
  const sendRequest = await holdRequest(page, '**/attentionInfo/add')
  const follow = shown(page).getByRole('button', { name: '关注', exact: true }).last()
  await follow.tap()
  await expect(follow, 'the button changes only after the server has confirmed').toHaveAttribute('aria-busy', 'true')
  await follow.tap()
  sendRequest()
  await expect(shown(page).getByRole('button', { name: '已关注' })).toBeVisible()
  await expect(fans).toHaveText(`${before + 1}粉丝`)
  expect(requests).toBe(1)

  // The app has two pages about each user. Unfollowing on the second page updates the first page.
  await shown(page).locator('.home-self').tap()
  await expectRoute(page, 'pagesSub/user/detail')
  await shown(page).locator('.person-actions').getByRole('button', { name: '已关注' }).tap()
  await expect(shown(page).locator('.person-actions').getByRole('button', { name: '关注', exact: true })).toBeVisible()
  await shown(page).getByRole('button', { name: '返回' }).tap()
  await expect(follow).toHaveAttribute('aria-pressed', 'false')
  await expect(fans).toHaveText(`${before}粉丝`)

  await page.goto(`/#/pages/me/user-detail/index?id=${me.userInfo.userId}`)
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText(me.userInfo.userName)
  await expect(shown(page).getByRole('button', { name: '已关注' }), 'users cannot follow themselves').toHaveCount(0)
  await shown(page).getByRole('button', { name: '返回' }).tap()
  await expect(shown(page).getByRole('heading', { level: 1 }), 'going back skips the old address, which only redirects').toHaveText(laozhou.userName)
})

test('posts can be commented on, liked and collected in the list on the page of their author', async ({ page, backend }) => {
  const { userInfo } = await logIn(backend, '13800000008')
  await startLoggedIn(page, backend, '13899990002')
  await page.goto(homeAddress(userInfo.userId))
  const row = shown(page).locator('.home-post').first()
  const comments = row.getByRole('button', { name: /^评论/ })
  const count = parseInt(await comments.innerText())
  const line = row.getByPlaceholder('写下你的评论...')

  await page.route('**/commentInfo/add', (route) => route.abort())
  await line.fill('真好')
  await line.press('Enter')
  await expect(page.getByText('评论失败，请稍后重试')).toBeVisible()
  await expect(line).toHaveValue('真好')
  await page.unroute('**/commentInfo/add')
  await line.press('Enter')
  await expect(page.getByText('评论成功')).toBeVisible()
  await expect(line).toHaveValue('')
  await expect(comments).toHaveText(String(count + 1))

  const like = row.locator('.like-heart')
  const star = row.getByRole('button', { name: /^收藏/ })
  for (const mark of [like, star]) {
    const marks = parseInt(await mark.innerText())
    await mark.tap()
    await expect(mark).toHaveAttribute('aria-pressed', 'true')
    await expect(mark).toHaveText(String(marks + 1))
  }
  // The app has two pages about each user. Removing a like on the second page updates the first page.
  await shown(page).locator('.home-self').tap()
  const other = shown(page).locator('.trend-part .like-heart').first()
  await expect(other).toHaveAttribute('aria-pressed', 'true')
  await other.tap()
  await expect(other).toHaveAttribute('aria-pressed', 'false')
  await page.goBack()
  await expect(like).toHaveAttribute('aria-pressed', 'false')
})

test('a user page that failed to load can be loaded again with one tap', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13899990007')
  await call('/attentionInfo/add', { toUserId: '10008' })
  const isOfPerson = /getPortalUserInfo|getByUserIdV2|getPraiseByUserIdCount/
  await refuse(page, isOfPerson)
  await page.goto(homeAddress('10008'))
  const again = shown(page).getByRole('button', { name: '点击重试' })
  await expect(again).toHaveCount(1)
  await page.unroute(isOfPerson)
  await again.tap()
  await expect(shown(page).getByRole('button', { name: '已关注' })).toBeVisible()
  await expect(shown(page).getByRole('tab', { name: /^赞过\(\d+\)$/ })).toBeVisible()
})

test('a blocked user cannot follow, comment or collect, and is not told why', async ({ page, backend }) => {
  const blocked = await logIn(backend, '13899990003')
  const author = await startLoggedIn(page, backend, '13899990004')
  const businessId = await publish(author, { content: '清静一下' })
  await page.goto(detailAddress(blocked.userInfo.userId))
  const block = async (answer: string) => {
    await shown(page).getByRole('button', { name: '更多' }).tap()
    await page.getByRole('button', { name: '拉黑' }).tap()
    await page.getByRole('dialog', { name: /拉黑/ }).getByRole('button', { name: answer }).tap()
  }
  const follow = () => blocked.request<string>('/attentionInfo/add', { toUserId: author.userInfo.userId })
  await block('取消')
  const { data: id } = await follow()
  await blocked.request('/attentionInfo/deleteV2', { id })
  await block('拉黑')
  await expect(page.getByText('已拉黑')).toBeVisible()

  const item = { businessId, businessType: 1 }
  const replies = [await follow(), await blocked.request('/commentInfo/add', { ...item, content: '在吗' }), await blocked.request('/userStar/add', { ...item, type: 0 })]
  for (const { retCode, retDesc } of replies) {
    expect(retCode).not.toBe('000000')
    expect(retDesc).not.toContain('黑')
  }
})

test('guests can open user pages, and are told if the user does not exist', async ({ page, backend }) => {
  const { userInfo } = await logIn(backend, '13899990005')
  for (const address of [homeAddress, detailAddress]) {
    await page.goto(address(userInfo.userId))
    await expect(shown(page).getByText('这里是空的哦~')).toBeVisible()
    for (const id of ['404', '']) {
      await page.goto('about:blank')
      await page.goto(address(id))
      await expect(shown(page).getByText('用户不存在')).toBeVisible()
      await expect(shown(page).getByRole('tab')).toHaveCount(0)
    }
  }
  await page.goto(homeAddress('10008'))
  await expect(shown(page).locator('.home-post').first()).toBeVisible()
  await expect(shown(page).getByRole('button', { name: '关注', exact: true })).toHaveCount(0)
  await shown(page).locator('.home-self').tap()
  await shown(page).locator('.person-actions').getByRole('button', { name: '关注', exact: true }).tap()
  await expectRoute(page, 'pages/login/login-yzm')
})

test('a user can be followed from the bar that appears while scrolling', async ({ page, backend }) => {
  const { data: own } = await post<DynamicInfo[]>(backend, '/dynamicInfo/getByUserId', { userId: '10008' })
  await startLoggedIn(page, backend, '13899990006')
  await page.goto(detailAddress('10008'))
  await expect(shown(page).locator('.trend-part').first()).toContainText(own[0]?.topicList[0]?.topicName ?? '')
  const scroll = (offset: number) => shown(page).locator('.scroll-area').first().evaluate((box, y) => box.scrollTo(0, y), offset)
  await expect(shown(page).locator('.person-bar')).toHaveCount(0)
  await scroll(420)
  const follow = shown(page).locator('.person-bar').getByRole('button', { name: '关注' })
  await follow.evaluate((button) => Promise.all((button.parentElement?.getAnimations() ?? []).map(({ finished }) => finished)))
  // Playwright's `tap` would scroll the page first, and the bar could disappear. So the test taps the screen where the button is.
  await page.touchscreen.tap(...(await middleOf(follow)))
  await expect(shown(page).locator('.person-bar')).toHaveText('王阿姨的后院')
  await scroll(0)
  await expect(shown(page).locator('.person-bar')).toHaveCount(0)
})

test('an edited post keeps its place in a long list', async ({ page, backend }) => {
  const me = await logIn(backend, '13899990031')
  const images = [{ mediaUrl: me.userInfo.avatarUrl, width: 300, height: 300 }]
  const ids: string[] = []
  for (let day = 1; day <= 25; day += 1) ids.push(await publish(me, { content: `第${day}天的日记`, images }))
  await startLoggedIn(page, backend, '13899990031')
  await page.goto(homeAddress(me.userInfo.userId))
  const posts = shown(page).locator('.home-post')
  const fourth = posts.filter({ hasText: '第4天的日记' })
  await expect(async () => {
    await posts.last().scrollIntoViewIfNeeded()
    await expect(fourth).toBeInViewport({ timeout: 200 })
  }).toPass()
  const place = await fourth.boundingBox()

  await openRoute(page, `pagesSub/release/edit-trend/edit-trend?id=${ids[3]}`)
  await expect(shown(page).getByRole('textbox')).toContainText('第4天的日记')
  await shown(page).getByRole('textbox').fill('改过的日记')
  await shown(page).locator('.bar').getByRole('button', { name: '发布' }).tap()
  await expectRoute(page, 'pages/my/my-info')
  const changed = posts.filter({ hasText: '改过的日记' })
  await expect(changed).toBeInViewport()
  expect((await changed.boundingBox())?.y).toBeCloseTo(place?.y ?? 0, -1)
})

test('a page cannot be scrolled past the end of a short list below tabs', async ({ page, backend }) => {
  const [{ userInfo }, me] = [await logIn(backend, '13899990021'), await startLoggedIn(page, backend, '13899990022')]
  const topics = await me.call<{ topicId: string }[]>('/topicInfo/alllist')
  for (const address of [homeAddress(userInfo.userId), detailAddress(userInfo.userId), `/#/pagesSub/topic/detail/index?id=${topics.at(-1)?.topicId}`]) {
    await page.goto(address)
    const tabs = shown(page).getByRole('tablist')
    await tabs.getByRole('tab').nth(1).tap()
    await expect(shown(page).locator('.paged-list > :is(.blank-card, p.paged-foot)')).toHaveText(/没有更多|这里是空的|暂无/)
    await shown(page).locator('.scroll-area').first().evaluate((box) => box.scrollTo(0, box.scrollHeight))
    const hidden = () => tabs.evaluate((nav) => nav.getBoundingClientRect().bottom - (nav.nextElementSibling?.getBoundingClientRect().top ?? 0))
    await expect.poll(hidden, `the part of the list that the tabs hide on ${address}, in pixels`).toBeLessThan(1)
  }
})
