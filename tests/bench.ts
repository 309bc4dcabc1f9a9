import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, expect, type Browser, type Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { startServer } from '../scripts/server.mjs'
import { post } from '../server/testing.ts'
import { callUnderLoad } from './benchLoad.ts'
import { median, once, phone, rounds, slowFrame, watchFrames } from './benchTools.ts'
import { useLongChat, scrollChats, type BackendAccess } from './benchChats.ts'
import { startLoggedIn } from './session.ts'

// `npm run bench` measures how fast the app is on a slow phone. For this, the browser slows the processor down to a quarter of its speed.

/** If the median result is above `limit`, the benchmark fails. */
interface Measurement {
  name: string
  limit: number
  unit: string
  measure: (browser: Browser, backend: BackendAccess) => Promise<number>
}

const firstCard = '.feed-card'
const cardCount = 1000

const measurements: Measurement[] = [
  { name: 'first load: script, style and fonts', limit: 100, unit: 'kB', measure: firstLoad },
  { name: 'start to first screen', limit: 1000, unit: 'ms', measure: firstScreen },
  { name: 'tap to the next page, 20 pages open', limit: 100, unit: 'ms', measure: nextPage },
  { name: 'tap on a card to the picture of its post', limit: 300, unit: 'ms', measure: firstPicture },
  { name: 'elements leaked by 200 pages', limit: 0, unit: '', measure: async (...args) => (await leaks(...args)).Nodes },
  { name: 'listeners leaked by 200 pages', limit: 0, unit: '', measure: async (...args) => (await leaks(...args)).JSEventListeners },
  { name: 'memory leaked by 200 pages', limit: 200, unit: 'kB', measure: async (...args) => (await leaks(...args)).JSHeapUsedSize / 1024 },
  { name: 'picking nine photos: longest frame', limit: 200, unit: 'ms', measure: pickPhotos },
  { name: 'scrolling 1000 cards: 95% of the frames', limit: 34, unit: 'ms', measure: async (...args) => (await feedScroll(...args)).slowFrame },
  { name: 'scrolling 1000 cards: frames above 100 ms', limit: 3, unit: '', measure: async (...args) => (await feedScroll(...args)).longFrames },
  { name: 'scrolling 1000 cards: most elements', limit: 500, unit: '', measure: async (...args) => (await feedScroll(...args)).elements },
  { name: 'scrolling 1000 cards: memory per card', limit: 2, unit: 'kB', measure: async (...args) => (await feedScroll(...args)).memory },
  { name: 'scrolling 2000 comments: 95% of the frames', limit: 34, unit: 'ms', measure: scrollComments },
  { name: 'scrolling 500 chats: 95% of the frames', limit: 34, unit: 'ms', measure: once(scrollChats) },
  { name: 'tap on a chat of 2000 messages to the last one', limit: 100, unit: 'ms', measure: async (...args) => (await chatRun(...args)).opening },
  { name: 'scrolling 2000 messages: 95% of the frames', limit: 34, unit: 'ms', measure: async (...args) => (await chatRun(...args)).slowFrame },
  { name: 'scrolling 2000 messages: jumps', limit: 0, unit: '', measure: async (...args) => (await chatRun(...args)).jumps },
  { name: 'new message after 2000 others: longest frame', limit: 34, unit: 'ms', measure: async (...args) => (await chatRun(...args)).arrival },
  { name: 'end of a swipe to the next playing video', limit: 150, unit: 'ms', measure: async (...args) => (await videoSwipes(...args)).start },
  { name: 'swiping 100 videos: most players', limit: 11, unit: '', measure: async (...args) => (await videoSwipes(...args)).players },
  { name: 'API call with 40 users and 10 times the data', limit: 10, unit: 'ms', measure: once(callUnderLoad) },
  { name: '10,000 messages in a bad network: failed runs', limit: 0, unit: '', measure: once(testUnstableNetwork) },
  { name: 'swiping 100 videos: memory per video', limit: 10, unit: 'kB', measure: async (...args) => (await videoSwipes(...args)).memory },
]

const chatRun = once(useLongChat)

async function firstLoad(browser: Browser, { address }: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  await page.goto(address)
  await page.waitForSelector(firstCard)
  const bytes = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ name }) => /\.(js|css|woff2?)$/.test(name))
      .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).encodedBodySize, 0),
  )
  await page.context().close()
  return bytes / 1000
}

async function firstScreen(browser: Browser, { address }: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  await page.addInitScript((selector) => {
    const look = () => {
      if (document.querySelector(selector)) requestAnimationFrame(() => setTimeout(() => performance.mark('first screen')))
      else requestAnimationFrame(look)
    }
    look()
  }, firstCard)
  await page.goto(address)
  await page.waitForFunction(() => performance.getEntriesByName('first screen').length)
  const time = await page.evaluate(() => performance.getEntriesByName('first screen')[0]?.startTime ?? Infinity)
  await page.context().close()
  return time
}

/** Opens a page by its address, as a link does, and returns the milliseconds until the page is visible. */
function openPage(page: Page, route: string): Promise<number> {
  return page.evaluate(
    (to) =>
      new Promise<number>((resolve) => {
        const openPages = () => document.querySelectorAll('.page:not(.page-leave-active)')
        const pages = openPages().length
        const start = performance.now()
        const look = () => {
          if (openPages().length > pages && openPages()[pages]?.querySelector('.scroll-content > *')) setTimeout(() => resolve(performance.now() - start))
          else requestAnimationFrame(look)
        }
        location.hash = to
        look()
      }),
    `#/${route}`,
  )
}

const plainPage = 'components/customerHeader/customerHeader/customerHeader'

async function nextPage(browser: Browser, { address }: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  await page.goto(address)
  await page.waitForSelector(firstCard)
  // Opens the page once before the measurement, because loading its code isn't part of the measured time.
  await openPage(page, 'pages/home/index')
  for (let count = 1; count < 20; count++) await openPage(page, `${plainPage}?n=${count}`)
  const time = await openPage(page, 'pages/home/index')
  await page.context().close()
  return time
}

async function firstPicture(browser: Browser, { address }: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  await page.goto(address)
  await page.waitForSelector(firstCard)
  await page.waitForLoadState('networkidle')
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const start = performance.now()
        // Opens a post with one picture: articles, videos and posts with several pictures have a badge.
        document.querySelector<HTMLElement>('.feed-cover:not(:has(.feed-badge))')?.click()
        const look = () => {
          const picture = document.querySelector<HTMLImageElement>('.pager-pictures img')
          if (picture?.complete && picture.naturalWidth) setTimeout(() => resolve(performance.now() - start))
          else requestAnimationFrame(look)
        }
        requestAnimationFrame(look)
      }),
  )
  await page.context().close()
  return time
}

const leaks = once(openManyPages)

async function openManyPages(browser: Browser, { address }: BackendAccess) {
  const { page, devtools } = await phone(browser)
  await page.goto(address)
  // Waits until the app has loaded the code of other pages in the background. Otherwise this code would look like a leak.
  await page.waitForLoadState('networkidle')
  await devtools.send('Performance.enable')
  const openAndClose = async () => {
    for (let count = 0; count < 200; count++) {
      await openPage(page, `${plainPage}?n=${count}`)
      await page.goBack()
    }
    await page.waitForTimeout(500)
    await devtools.send('HeapProfiler.collectGarbage')
    const { metrics } = await devtools.send('Performance.getMetrics')
    return Object.fromEntries(metrics.map(({ name, value }) => [name, value]))
  }
  const [before, after] = [await openAndClose(), await openAndClose()]
  await page.context().close()
  const grown = (name: string) => (after[name] ?? 0) - (before[name] ?? 0)
  return { Nodes: grown('Nodes'), JSEventListeners: grown('JSEventListeners'), JSHeapUsedSize: grown('JSHeapUsedSize') }
}

const feedScroll = once(scrollFeed)

async function scrollFeed(browser: Browser, { address }: BackendAccess) {
  const { page, devtools } = await phone(browser)
  await lengthenFeed(page)
  await page.goto(address)
  await page.waitForSelector(firstCard)
  await page.waitForTimeout(5000)
  const heap = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  const before = await heap()
  const seen = await watchFrames(page)
  await scrollToEnd(page, 150_000)
  const { frames, elements } = await seen()
  const memory = ((await heap()) - before) / 1024 / cardCount
  await page.context().close()
  return { slowFrame: slowFrame(frames), longFrames: frames.filter((frame) => frame > 100).length, elements, memory }
}

/** Scrolls two pixels per millisecond until the list shows its end, but at least `height` pixels. */
async function scrollToEnd(page: Page, height: number): Promise<void> {
  await page.mouse.move(180, 500)
  const start = Date.now()
  for (let sent = 0, isOver = false; !isOver; ) {
    const due = (Date.now() - start) * 2
    await page.mouse.wheel(0, due - sent)
    sent = due
    await new Promise((resolve) => setTimeout(resolve, 8))
    if (due > height) isOver = await page.getByText('没有更多了').isVisible()
    if (due > 4 * height) throw new Error('The list has no end')
  }
}

/** Scrolls to the end of 2000 comments. The first 1900 are loaded at once, the others in groups of ten while the list scrolls. */
async function scrollComments(browser: Browser, { address }: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  const { data: videos } = await post<{ dynamicId: string }[]>({ address }, '/dynamicInfo/relatedVideo', {})
  const known = await Promise.all(
    videos.map(async ({ dynamicId }) => (await post<{ records: object[] }>({ address }, '/commentInfo/list', { businessId: dynamicId, businessType: 1 })).data.records),
  )
  const texts = known.flat().map((comment) => JSON.stringify(comment))
  const comments = Array.from({ length: 2000 }, (_, place) => JSON.parse((texts[place % texts.length] ?? '').replace(/"commentId":"/g, `$&${place}-`)) as object)
  await page.route('**/commentInfo/list', (route) => {
    const { pageNo } = route.request().postDataJSON() as { pageNo: number }
    const start = pageNo === 1 ? 0 : 1880 + pageNo * 10
    return route.fulfill({ json: { retCode: '000000', data: { records: comments.slice(start, 1900 + (pageNo - 1) * 10) } } })
  })

  // Phones decode videos in hardware. Here, the processor would decode them and slow down the scrolling, so no video is loaded.
  await page.route('**/*.mp4', (route) => route.abort())

  await page.route('**/advertInfo/getStartImg', (route) => route.abort())
  await page.goto(`${address}/#/pagesSub/swiperVideo/swiperVideo?id=${videos[0]?.dynamicId}`)
  await page.getByTitle('评论').first().click()
  const sheet = page.locator('.phone-panel .scroll-area')
  await sheet.locator('.comment-row').first().waitFor()
  await sheet.evaluate((area) => (area.scrollTop = area.scrollHeight - 2000))
  await page.waitForTimeout(1000)
  const seen = await watchFrames(page)
  await scrollToEnd(page, 20_000)
  const { frames } = await seen()
  await page.context().close()
  return slowFrame(frames)
}

/** Adds nine photos of 12 megapixels to a new post, and waits until they are uploaded. */
async function pickPhotos(browser: Browser, backend: BackendAccess): Promise<number> {
  const { page } = await phone(browser)
  await startLoggedIn(page, backend)
  await page.waitForSelector(firstCard)
  await openPage(page, 'pagesSub/release/trend/trend')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '图片' }).click()
  await page.getByText('从相册选择').click()
  const files = Array<string>(9).fill(await takePhoto(browser))
  const seen = await watchFrames(page)
  await (await chooser).setFiles(files)
  await page.waitForFunction((count) => document.querySelectorAll('.media-tile').length === count && !document.querySelector('.media-ring'), files.length)
  const { frames } = await seen()
  await page.context().close()
  return Math.max(...frames)
}

async function takePhoto(browser: Browser): Promise<string> {
  const path = join(data, 'photo.jpg')
  const page = await browser.newPage({ viewport: { width: 4032, height: 3024 } })
  await page.setContent(`<body style="margin: 0; background: conic-gradient(${Array.from({ length: 999 }, (_, part) => `hsl(${part * 47} 60% 50%)`).join()})">`)
  await page.screenshot({ path, type: 'jpeg', quality: 90 })
  await page.close()
  return path
}

/** Makes the feed `cardCount` cards long, by repeating the cards of the demo data with new ids. */
async function lengthenFeed(page: Page): Promise<void> {
  const known: string[] = []
  await page.route('**/dynamicInfo/cardList', async (route) => {
    const { pageNo } = route.request().postDataJSON() as { pageNo: number }
    if (pageNo > cardCount / 10) return route.fulfill({ json: { retCode: '000000', retDesc: '', data: [] } })
    if (pageNo <= 25) {
      const response = await route.fetch()
      known.push(...((await response.json()) as { data: string[] }).data)
      return route.fulfill({ response })
    }
    const start = (pageNo * 10) % (known.length - 10)
    const again = known.slice(start, start + 10).map((text) => text.replace(/"(dynamicId|articleId)":"/, `$&${pageNo}-`))
    return route.fulfill({ json: { retCode: '000000', retDesc: '', data: again } })
  })
}

/** Runs `watchVideos` only once, because one run provides the results of all measurements of videos. */
const videoSwipes = once(watchVideos)
const videoCount = 100

async function watchVideos(browser: Browser, { address }: BackendAccess) {
  const { page, devtools } = await phone(browser)
  const { data: known } = await post<{ dynamicId: string }[]>({ address }, '/dynamicInfo/relatedVideo', { pageNo: 1, pageSize: 10 })
  await page.route('**/dynamicInfo/relatedVideo', (route) => {
    const { pageNo } = route.request().postDataJSON() as { pageNo: number }
    return route.fulfill({ json: { retCode: '000000', data: known.map((video) => ({ ...video, dynamicId: `${video.dynamicId}-${pageNo}` })) } })
  })
  await page.addInitScript(() => {
    const seen = { starts: [] as number[], players: 0 }
    Object.assign(window, { seen })
    let released = 0
    addEventListener('pointerup', ({ timeStamp }) => (released = timeStamp), true)
    const look = ({ target }: Event) => {
      seen.players = Math.max(seen.players, document.getElementsByTagName('video').length)
      const player = target as HTMLVideoElement
      if (released) player.requestVideoFrameCallback((now) => seen.starts.push(now - released))
    }
    document.addEventListener('playing', look, true)
  })
  const seen = () => page.evaluate(() => (window as unknown as { seen: { starts: number[]; players: number } }).seen)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...y: number[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y.map((height) => ({ x: 180, y: height })) })

  async function swipe(count: number) {
    for (let swiped = 0; swiped < count; swiped++) {
      const { length } = (await seen()).starts
      await touch('touchStart', 600)
      for (const y of [520, 420, 320]) await touch('touchMove', y)
      await touch('touchEnd')
      await expect.poll(async () => (await seen()).starts.length, { intervals: [50] }).toBeGreaterThan(length)
      await page.waitForTimeout(250)
    }
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }

  await page.route('**/advertInfo/getStartImg', (route) => route.abort())
  await page.goto(`${address}/#/pagesSub/swiperVideo/swiperVideo?id=${known[0]?.dynamicId}`)
  await page.locator('.video-slide').nth(5).waitFor()
  const before = await swipe(10)
  const memory = ((await swipe(videoCount)) - before) / 1024 / videoCount
  const { starts, players } = await seen()
  await page.context().close()
  return { start: median(starts), players, memory }
}

/**
 * Tests whether two phones can exchange messages while connections are cut and the backend is killed. Returns 0 if the test passes, and 1
 * if it fails.
 */
function testUnstableNetwork(): Promise<number> {
  return new Promise((resolve) => {
    const env = { ...process.env, STORM: JSON.stringify({ messages: 10_000, cuts: 200, kills: 20, seconds: 90 }) }
    const run = spawn(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', 'src/IM/storm.test.ts'], { env, stdio: ['ignore', 'ignore', 'inherit'] })
    run.once('exit', (code) => resolve(code === 0 ? 0 : 1))
  })
}

const data = mkdtempSync(join(tmpdir(), 'lumeko-'))
const server = await startServer(['--port', '0', '--data', data, '--dist', process.env.DIST ?? 'dist'])
const browser = await chromium.launch({ executablePath: findChromium() })
const wanted = process.argv[2] ?? ''
try {
  for (const each of measurements.filter(({ name }) => name.includes(wanted))) await report(each)
} finally {
  await browser.close()
  await server.stop()
  rmSync(data, { recursive: true })
}

async function report({ name, limit, unit, measure }: Measurement) {
  const values: number[] = []
  for (let round = 0; round < rounds; round++) values.push(await measure(browser, server))
  const result = median(values)
  if (result > limit) process.exitCode = 1
  console.log(`${result > limit ? '✗' : '✓'} ${name.padEnd(47)} ${result.toFixed(0).padStart(6)} ${unit.padEnd(3)} (at most ${limit})`)
}
