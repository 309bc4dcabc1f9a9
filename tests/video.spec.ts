import type { Locator, Page } from '@playwright/test'
import type { DynamicInfo, VideoRow } from '../src/api/dynamic'
import { logIn, post as request, publish } from '../server/testing'
import { button, dialog, expect, expectRoute, expectUploads, holdRequest, pickPhoto, shown, tapInDialog, test, touchInput } from './app'
import { startLoggedIn } from './session'

const swiper = (id = '') => `/#/pagesSub/swiperVideo/swiperVideo?id=${id}`

type Point = [x: number, y: number]

/** Swipes quickly from one point to the other. */
async function swipe(page: Page, [x, y]: Point, [endX, endY]: Point) {
  const finger = await touchInput(page)
  await finger.down(x, y)
  for (const part of [0.3, 0.65, 1]) await finger.move(x + (endX - x) * part, y + (endY - y) * part)
  await finger.up()
}
const swipeUp = (page: Page) => swipe(page, [180, 600], [180, 320])

/** Returns the index of the video that is playing, or -1. */
const playing = (page: Page) => page.evaluate(() => [...document.querySelectorAll('video')].map(({ paused }) => !paused).indexOf(true))
const heart = (slide: Locator) => slide.getByTitle('点赞')

test('a swipe plays the next video, and a like counts for the tapped video', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  const { data: videos } = await request<VideoRow[]>(backend, '/dynamicInfo/relatedVideo', {})
  await page.route('**/dynamicInfo/relatedVideo', (route) => route.abort(), { times: 1 })
  await page.goto(swiper(videos[0]?.dynamicId))
  const slides = shown(page).locator('.video-slide')
  await expect(slides).toHaveCount(1)
  await expect.poll(() => playing(page)).toBe(0)

  // The next videos failed to load, so the first swipe only loads them again.
  await swipeUp(page)
  await expect(slides).toHaveCount(6)

  const wasLiked = (await heart(slides.first()).getAttribute('aria-pressed')) === 'true'
  const sendLike = await holdRequest(page, '**/praiseLog/add')
  await heart(slides.first()).click()
  await swipeUp(page)
  await expect.poll(() => playing(page)).toBe(1)
  const second = await heart(slides.nth(1)).getAttribute('aria-pressed')
  sendLike()
  await expect(heart(slides.first())).toHaveAttribute('aria-pressed', String(!wasLiked))
  await expect(heart(slides.nth(1))).toHaveAttribute('aria-pressed', String(second))
})

test('the first tap after a quick swipe works', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000005')
  const videos = [{ mediaUrl: '/world/clips/snow.mp4', smallUrl: '/world/clips/snow.webp', width: 720, height: 1280 }]
  // The second video needs a comment. Otherwise, its comment sheet would open the login page for guests.
  await author.call('/commentInfo/add', { businessId: await publish(author, { content: '二', videos }), businessType: 1, content: '真白' })
  await page.goto(swiper(await publish(author, { content: '一', videos })))
  const slides = shown(page).locator('.video-slide')
  await expect(slides).toHaveCount(6)
  const { x = 0, y = 0 } = (await shown(page).getByTitle('评论').first().boundingBox()) ?? {}
  const sheet = page.getByRole('dialog', { name: '全部评论' })

  const swipes: [from: Point, to: Point][] = [[[180, 600], [180, 320]], [[60, 800], [330, 800]]]
  for (const [from, to] of swipes) {
    await swipe(page, from, to)
    await expect(slides.nth(1)).toBeInViewport({ ratio: 1 })
    await page.touchscreen.tap(x + 20, y + 20)
    await sheet.getByRole('button', { name: '关闭' }).tap()
    await expect(sheet).toBeHidden()
  }
})

test('a swipe over an expanded short text shows the next video', async ({ page, backend }) => {
  const videos = [{ mediaUrl: '/world/clips/snow.mp4', smallUrl: '/world/clips/snow.webp', width: 720, height: 1280 }]
  const id = await publish(await logIn(backend, '13800000005'), { content: '雪'.repeat(70), videos })
  await page.goto(swiper(id))
  const slides = shown(page).locator('.video-slide')
  await expect(slides).toHaveCount(6)
  await slides.first().getByText('展开').tap()
  const { y = 0 } = (await slides.first().getByText('收起').boundingBox()) ?? {}
  await swipe(page, [100, y], [100, y - 250])
  await expect(slides.nth(1)).toBeInViewport({ ratio: 1 })
})

test('a paused video plays again when the user returns to it', async ({ page, backend }) => {
  const { data: videos } = await request<VideoRow[]>(backend, '/dynamicInfo/relatedVideo', {})
  await page.goto(swiper(videos[0]?.dynamicId))
  const video = page.locator('video').first()
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0)
  // If the video has started without sound, the first tap only turns the sound on.
  if (await video.evaluate((player: HTMLVideoElement) => player.muted)) await video.tap()
  await video.tap()
  await expect.poll(() => playing(page)).toBe(-1)
  await page.goto('/#/pagesSub/setting/setting')
  await expectRoute(page, 'pagesSub/setting/setting')
  await page.goBack()
  await expect.poll(() => playing(page)).toBe(0)
})

test('following an author updates all their videos', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000012')
  const videos = [{ mediaUrl: '/world/clips/run.mp4', smallUrl: '/world/clips/run.webp', width: 1280, height: 720 }]
  for (const content of ['一', '二']) await publish(author, { content, videos })
  await startLoggedIn(page, backend, '13800000030')
  const { data } = await request<VideoRow[]>(backend, '/dynamicInfo/byUserRelatedVideo', { userId: author.userInfo.userId })
  await page.goto(`${swiper(data[0]?.dynamicId)}&userId=${author.userInfo.userId}`)
  const follow = shown(page).getByRole('button', { name: '关注', exact: true })
  await expect(follow).toHaveCount(data.length)
  await follow.first().click()
  await expect(follow).toHaveCount(0)
})

test('a post whose video was replaced with a picture opens on the page for pictures', async ({ page, backend }) => {
  const author = await startLoggedIn(page, backend, '13800000016')
  const videos = [{ mediaUrl: '/world/clips/run.mp4', smallUrl: '/world/clips/run.webp', width: 1280, height: 720 }]
  await page.goto(swiper(await publish(author, { content: '跑', videos })))
  await button(page, '分享').first().tap()
  await tapInDialog(page, '编辑')
  await button(page, '删除').tap()
  await pickPhoto(page, button(page, '图片'), page.getByText('从相册选择'))
  await expectUploads(page)
  await button(page, '发布').last().tap()
  await expectRoute(page, 'pages/dynamicInfo/index')
  await expect(shown(page)).toContainText('跑')
  await page.goBack()
  await expectRoute(page, 'pages/home/home')
})

test('the user returns to the same video after editing it', async ({ page, backend }) => {
  const author = await startLoggedIn(page, backend, '13800000018')
  const videos = [{ mediaUrl: '/world/clips/run.mp4', smallUrl: '/world/clips/run.webp', width: 1280, height: 720 }]
  await publish(author, { content: '慢跑', videos })
  await page.goto(`${swiper(await publish(author, { content: '散步', videos }))}&userId=${author.userInfo.userId}`)
  const slide = (text: string) => shown(page).locator('.video-slide').filter({ hasText: text })
  await expect(slide('慢跑')).toBeAttached()
  await swipeUp(page)
  await expect(slide('慢跑')).toBeInViewport({ ratio: 1 })
  await publish(author, { content: '新来的', videos })
  await slide('慢跑').getByRole('button', { name: '分享' }).tap()
  await tapInDialog(page, '编辑')
  await shown(page).getByRole('textbox').first().fill('快跑')
  await button(page, '发布').last().tap()
  await expect(slide('快跑')).toBeInViewport({ ratio: 1 })
})

test('a video under review plays only for its author', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000017')
  const videos = await author.call<DynamicInfo[]>('/dynamicInfo/getByUserId', { userId: author.userInfo.userId, type: '3' })
  const waiting = videos.find(({ isCheck }) => isCheck === '2')
  // The server sends a video under review to all users, not only to its author.
  await page.route('**/dynamicInfo/getByIdInfo', (route) => route.fulfill({ json: { retCode: '000000', data: waiting } }))
  await page.goto('/')
  await page.locator('.feed-card').first().waitFor()
  await page.goto(swiper(waiting?.dynamicId))
  await expect(page.getByText('该动态正在审核中')).toBeVisible()
  await expect(page.locator('video')).toHaveCount(0)
  await expect(page).toHaveURL(/pages\/home\/home$/)

  await startLoggedIn(page, backend, '13800000017')
  await page.goto(swiper(waiting?.dynamicId))
  await expect(page.getByText('该动态正在审核中')).toBeVisible()
  await expect.poll(() => playing(page)).toBe(0)
})

test('a single video shows a shortened text and can be commented on', async ({ page, backend }) => {
  const author = await logIn(backend, '13800000005')
  const videos = [{ mediaUrl: '/world/clips/snow.mp4', smallUrl: '/world/clips/snow.webp', width: 720, height: 1280 }]
  const id = await publish(author, { content: '雪'.repeat(41), videos })
  await startLoggedIn(page, backend)
  await page.goto(`/#/pages/dsp/dsp?id=${id}`)
  const video = shown(page)
  await expect(video.getByText(`${'雪'.repeat(40)}...`)).toBeVisible()
  await video.getByText('展开').click()
  await expect(video.getByText('雪'.repeat(41))).toBeVisible()

  const input = video.getByPlaceholder('说点什么吧...')
  await input.press('Enter')
  await expect(page.getByText('请输入评论内容')).toBeVisible()
  await input.fill('真白')
  await input.press('Enter')
  await expect(video.getByTitle('评论')).toHaveText('1')
  await video.getByTitle('评论').click()
  await expect(page.getByRole('dialog').getByRole('listitem')).toContainText('真白')

  const line = dialog(page).getByPlaceholder('说点什么吧...')
  await line.fill('再来')
  await tapInDialog(page, '关闭')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await video.getByTitle('评论').click()
  await expect(line, 'unsent text is kept while the page is open').toHaveValue('再来')
})
