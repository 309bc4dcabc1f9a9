import type { DynamicInfo } from '../src/api/dynamic'
import { logIn, post as request, publish } from '../server/testing'
import { button, dialog, expect, expectRoute, holdRequest, openRoute, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const addressOf = (id: string) => `/#/pages/dynamicInfo/index?busId=${id}`

test('a post shows the picture and text of its card until it is loaded', async ({ page, backend }) => {
  const images = [{ mediaUrl: `${backend.address}/world/banban-camp.webp`, width: 4, height: 3 }]
  const text = '帐篷是它的，我睡外面'
  await publish(await logIn(backend, '13800000009'), { content: text, images })
  await page.goto('/')
  const sendPost = await holdRequest(page, '**/dynamicInfo/getByIdInfo')
  await page.locator('.feed-card', { hasText: text }).locator('.feed-cover').click()
  const post = shown(page)
  await expect(post.locator('.pager-pictures img')).toBeVisible()
  await expect(post.locator('.post-text')).toContainText(text)
  const place = await post.locator('.post-text').boundingBox()
  sendPost()
  await expect(post.getByRole('button', { name: '分享' })).toBeVisible()
  expect(await post.locator('.post-text').boundingBox(), 'the text does not move when the whole post is loaded').toMatchObject({ y: place?.y })
  const title = post.getByRole('heading', { level: 1 })
  await expect(page, 'the title of the browser tab').toHaveTitle(await title.innerText())
  await expect(title, 'the title is hidden, because the post shows the same text').toHaveCSS('opacity', '0')

  await page.route('**/ShareSheet*.css', (route) => route.abort())
  await button(page, '分享').tap()
  await expect(toast(page)).toHaveText('网络连接断开，请检查网络设置')
  await page.goBack()
  await expect(page).toHaveTitle('Lumeko')
})

test('a user who logs in on a post sees their like, and can vote once', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000009')
  const voteInfo = { type: '1', title: '去哪儿？', options: ['海边', '草原', '家里'].map((content) => ({ content })) }
  const id = await publish(author, { content: '周末', voteInfo })
  await author.call('/praiseLog/add', { businessId: id, businessType: 1, operationType: 1 })

  await page.goto(addressOf(id))
  const post = shown(page)
  const option = post.locator('.vote-menu').getByRole('button', { name: '草原' })
  await option.click()
  await page.getByPlaceholder('请输入手机号').fill('13800000009')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '获取短信验证码' }).click()
  for (const digit of backend.smsCode) await page.getByRole('button', { name: digit, exact: true }).click()

  await expect(post.getByRole('button', { name: '点赞', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await option.click()
  await expect(post.locator('.vote-menu')).toContainText('已选择 “草原”')
  await page.reload()
  await expect(post.locator('.vote-menu')).toContainText('1人参与')
  await expect(option).toBeDisabled()
})

test('a post is shown as deleted only if the server says so', async ({ page }) => {
  await page.goto('/')
  await page.route('**/dynamicInfo/getByIdInfo', (route) => route.abort())
  await page.goto(addressOf('gone'))
  await expect(page.getByText('动态没有打开')).toBeVisible()
  const title = shown(page).locator('.bar-title')
  await expect(title).toHaveText('Lumeko')
  await expect(title, 'the title is visible, because there is no post').toHaveCSS('opacity', '1')

  await page.unroute('**/dynamicInfo/getByIdInfo')
  await page.getByRole('button', { name: '点击重试' }).tap()
  await page.getByRole('dialog', { name: '该动态已删除' }).getByRole('button', { name: '返回' }).tap()
  await expectRoute(page, 'pages/home/home')

  // A damaged QR code also leads to a post that does not exist.
  await page.goto('/#/pages/dynamicInfo/index?scene=abc')
  await page.getByRole('dialog', { name: '该动态已删除' }).getByRole('button', { name: '返回' }).tap()
  await expectRoute(page, 'pages/home/home')
})

test('the pictures of a post under review are visible only to its author', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000001')
  const own = await author.call<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: author.userInfo.userId, pageSize: 100 })
  const { dynamicId = '' } = own.find((post) => post.isCheck === '2') ?? {}
  const post = shown(page)
  const pictures = post.locator('.review-veil')

  await page.goto(addressOf(dynamicId))
  await expect(post.getByText('审核中...')).toBeVisible()
  await expect(pictures).toHaveAttribute('inert')
  await button(page, '分享').tap()
  await expect(dialog(page).getByRole('button', { name: '复制链接' })).toBeVisible()
  await expect(dialog(page).getByRole('button', { name: /私信好友|分享长图/ })).toHaveCount(0)

  await startLoggedIn(page, backend)
  await page.goto(addressOf(dynamicId))
  await expect(post.getByText('审核中...')).toBeVisible()
  await expect(pictures).not.toHaveAttribute('inert')
  await post.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('动态已删除')).toBeVisible()
  await expect(post).toHaveAttribute('data-route', 'pages/home/home')
  expect((await author.request('/dynamicInfo/getByIdInfo', { id: dynamicId })).retDesc).toBe('该动态已被删除')
})

test('a picture for sharing a post can be made even if its QR code fails to load', async ({ page, backend }) => {
  const { data: texts } = await request<string[]>(backend, '/dynamicInfo/cardList', {})
  const { dynamicId } = texts.map((text) => JSON.parse(text) as Partial<DynamicInfo>).find((card) => card.dynamicId) ?? {}
  await page.route('**/common/miniCode*', (route) => route.abort())
  await page.goto(addressOf(dynamicId ?? ''))
  await button(page, '分享').first().tap()
  await tapInDialog(page, '分享长图')
  const poster = page.getByRole('img', { name: '分享长图' })
  await expect(poster).toBeVisible()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '保存' }).click()
  expect((await download).suggestedFilename()).toBe('poster.jpg')
  expect(await poster.evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBe(3 * 375)
})

test('a small picture is shown until the large one is loaded, without losing the zoom', async ({ page, backend }) => {
  const author = await logIn(backend, '13922220061')
  const [large, small, missing] = ['banban-studio.webp', 'banban-avatar.webp', 'none.webp'].map((name) => `${backend.address}/world/${name}`)
  const size = { width: 4, height: 3 }
  const id = await publish(author, { content: '午后', images: [{ mediaUrl: large, smallUrl: small, ...size }, { mediaUrl: `${large}?2`, smallUrl: missing, ...size }] })
  let send = () => {}
  const isSent = new Promise<void>((resolve) => (send = resolve))
  await page.route(`${large}*`, (route) => isSent.then(() => route.continue()))
  await page.goto(addressOf(id))
  await button(page, '查看大图').first().tap()
  const pictures = page.locator('.picture-preview img')
  await expect(pictures.first()).toHaveAttribute('src', `${small}#/0`)
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(190, 400)
  const closer = page.locator('.picture-preview [style*="matrix(2"]')
  await expect(closer).toBeVisible()
  send()
  await expect(pictures.first()).toHaveAttribute('src', large ?? '')
  await expect(closer).toBeVisible()
  await expect(pictures.last(), 'a picture without a small copy').toHaveAttribute('src', `${large}?2`)

  await openRoute(page, 'pagesSub/about/about')
  await expect(pictures.first(), 'a page that opens meanwhile, such as a call, is in front of the pictures').toBeHidden()
  await page.goBack()
  await expect(pictures.first()).toBeVisible()
})
