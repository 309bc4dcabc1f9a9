import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test as base, type Browser, type BrowserContext, type FileChooser, type Locator, type Page } from '@playwright/test'
import { build } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'
import { startServer } from '../scripts/server.mjs'
import type { Backend } from '../server/testing'

export { expect }
export type { Backend }

/** The CSS selector of the page that the user sees. Use it to find elements only there, because the pages below it stay in the document. */
export const currentPage = '.page:not(.is-under, .page-leave-active)'
export const shown = (page: Page) => page.locator(currentPage)
export const expectRoute = (page: Page, route: string | RegExp) => expect(shown(page)).toHaveAttribute('data-route', route)
export const button = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name, exact: typeof name === 'string' })
/** Finds the items of a list (posts, orders, users …) that contain this text. */
export const card = (page: Page, text: string) => shown(page).getByRole('article').filter({ hasText: text })

/** Opens a page on top of the current page, without reloading the app. */
export const openRoute = (page: Page, address: string) => page.evaluate((to) => void (location.hash = `#/${to}`), address)

/** The dialog or sheet that was opened last. */
export const dialog = (page: Page) => page.getByRole('dialog').last()
export const tapInDialog = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).tap()
export const toast = (page: Page) => page.locator('.notice')

/** Taps the buttons in this order, and picks the files. The last button must open the file picker. */
export async function pickFiles(page: Page, files: Parameters<FileChooser['setFiles']>[0], ...buttons: Locator[]) {
  const chooser = page.waitForEvent('filechooser')
  for (const each of buttons) await each.tap()
  await (await chooser).setFiles(files)
}

/** A photo whose pixels are stored sideways. Because of its EXIF data, browsers show it upright. */
export const photo = 'tests/files/sideways.jpg'
export const pickPhoto = (page: Page, ...buttons: Locator[]) => pickFiles(page, photo, ...buttons)

/** Picks an avatar, accepts the suggested crop, and waits until the picture is uploaded. */
export async function pickAvatar(page: Page, name: string) {
  await pickPhoto(page, button(page, name))
  await button(page, '完成').tap()
  await expect(button(page, name).filter({ has: page.locator('img'), hasNot: page.locator('.spinner') })).toBeVisible()
}

/** Waits until this many pictures or videos of a form are uploaded. */
export const expectUploads = (page: Page, count = 1) => expect(shown(page).locator('.media-tile:not(:has(.media-ring))')).toHaveCount(count)

/** Fills in the form for a delivery address without saving it. */
export async function fillAddress(page: Page, street: string) {
  await shown(page).getByRole('textbox', { name: '收货人' }).fill('阿福')
  await shown(page).getByRole('textbox', { name: '详细地址' }).fill(street)
  await button(page, /选择地区/).tap()
  // 北京市 is a province with a single city, which is selected automatically.
  for (const region of ['北京市', '东城区']) await dialog(page).getByRole('radio', { name: region }).tap()
  await tapInDialog(page, '确定')
}

/** Logs in on the login page, which must be open. */
export async function logInOnPage(page: Page, { smsCode }: Backend, mobile: string) {
  await shown(page).getByPlaceholder('请输入手机号').fill(mobile)
  await button(page, /获取.*验证码/).tap()
  await tapInDialog(page, '同意并继续')
  await expect(shown(page)).toContainText('已发送验证码')
  await page.keyboard.type(smsCode)
}

/** Runs an action that scrolls a box, and waits until the scrolling has ended. */
export async function waitForScroll(box: Locator, action: () => Promise<unknown>) {
  const scrolling = await box.evaluateHandle((area) => ({ end: new Promise((resolve) => area.addEventListener('scrollend', resolve, { once: true })) }))
  await action()
  await scrolling.evaluate(({ end }) => end)
}

/** Waits until this part of the page hasn't changed for half a second. Use it before you check that something did not happen. */
export const waitUntilStable = (part: Locator) =>
  part.evaluate(
    (element) =>
      new Promise((resolve) => {
        let timer = setTimeout(resolve, 500)
        const changes = new MutationObserver(() => {
          clearTimeout(timer)
          timer = setTimeout(resolve, 500)
        })
        changes.observe(element, { attributes: true, characterData: true, childList: true, subtree: true })
      }),
  )

/** Returns functions that simulate a finger on the screen, for example for a swipe. */
export async function touchInput(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) => devtools.send('Input.dispatchTouchEvent', { type, touchPoints })
  return {
    down: (x: number, y: number) => touch('touchStart', { x, y }),
    move: (x: number, y: number) => touch('touchMove', { x, y }),
    up: () => touch('touchEnd'),
  }
}

export async function middleOf(element: Locator): Promise<[x: number, y: number]> {
  const { x, y, width, height } = (await element.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  return [x + width / 2, y + height / 2]
}

/** Records and sends a voice message of two seconds in the open chat. On a busy machine, it can be a few seconds longer. */
export async function recordVoice(page: Page) {
  await button(page, '语音').tap()
  const finger = await touchInput(page)
  await finger.down(...(await middleOf(page.getByRole('button', { name: '按住说话' }))))
  await expect(page.getByText(/松开即可发送，上划取消 [2-9]″/)).toBeVisible()
  await finger.up()
}

/** Options for `test.use`: the browser simulates a microphone and a camera, and allows all pages to use them. */
export const fakeMedia = {
  launchOptions: { executablePath: findChromium(), args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'] },
}

/** Holds the next request to this address back until the returned function is called. With `end` "abort", the request then fails. */
export async function holdRequest(page: Page, url: string | RegExp, end: 'continue' | 'abort' = 'continue'): Promise<() => void> {
  let release = () => {}
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  await page.route(url, async (route) => {
    await isReleased
    await route[end]()
  }, { times: 1 })
  return release
}

/** Lets the server process the next request to this address, but holds its response back until the returned function is called. */
export async function holdResponse(page: Page, url: string): Promise<() => void> {
  let release = () => {}
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  await page.route(url, async (route) => {
    const response = await route.fetch()
    await isReleased
    await route.fulfill({ response })
  }, { times: 1 })
  return release
}

/** Delays all requests to this address by `delay` milliseconds. With `times`, delays only that many requests. */
export const delayRequests = (page: Page, url: string, delay: number, times?: number) =>
  page.route(url, (route) => setTimeout(() => void route.continue(), delay), { times })

/** Makes all requests to this address fail with an error message for the user, as if the server had refused them. */
export const refuse = (page: Page, url: string | RegExp, retDesc = '服务器繁忙') => page.route(url, (route) => route.fulfill({ json: { retCode: '100002', retDesc } }))

/** Lets the server process the next request to this path, but drops its response, as if the connection was lost. */
export const loseResponse = (page: Page, path: string) =>
  page.route(`**${path}`, async (route) => {
    await route.fetch()
    await route.abort()
  }, { times: 1 })

/** Makes the app start without its splash screen, to save time. */
export const skipSplash = (target: Page | BrowserContext) => target.route('**/advertInfo/getStartImg', (route) => route.abort())

/** The backend's error output during the current test. It is printed if the test fails. */
const serverLog: string[] = []
const printServerLog = () => serverLog.forEach((line) => console.error(line))

interface Options {
  /** The name of a small test app in `tests/testApps/`, which is built and opened instead of the real app. */
  testApp: string | undefined
  /** True if other devices in the network can use the backend. The backend then uses HTTPS. */
  isOnNetwork: boolean
}

/**
 * Tests the built app in the folder `dist`, or in the folder in the environment variable DIST. Each worker has its own backend with
 * fresh demo data. In `page`, the splash screen is skipped, unless a test sets `hasSplash`. For other pages, use `skipSplash`.
 */
export const test = base.extend<{ hasSplash: boolean; failureLog: void }, Options & { backend: Backend; tapPause: void }>({
  failureLog: [
    async ({}, use, testInfo) => {
      await use()
      if (testInfo.status !== testInfo.expectedStatus) printServerLog()
      serverLog.length = 0
    },
    { auto: true },
  ],
  tapPause: [async ({ browser }, use) => use(await pauseBetweenTaps(browser)), { scope: 'worker', auto: true }],
  testApp: [undefined, { option: true, scope: 'worker' }],
  isOnNetwork: [false, { option: true, scope: 'worker' }],
  backend: [
    async ({ testApp, isOnNetwork }, use) => {
      const folder = mkdtempSync(join(tmpdir(), 'lumeko-'))
      try {
        const dist = testApp ? await buildTestApp(testApp, join(folder, 'dist')) : (process.env.DIST ?? 'dist')
        if (!existsSync(join(dist, 'index.html'))) throw new Error(`There is no built app in "${dist}". Run "npm run build" first.`)
        const backend = await startServer(['--port', '0', '--data', join(folder, 'data'), '--dist', dist, ...(isOnNetwork ? ['--host'] : [])], (line) => serverLog.push(line))
        await use(backend)
        await backend.stop()
      } catch (error) {
        printServerLog()
        throw error
      } finally {
        rmSync(folder, { recursive: true })
      }
    },
    { scope: 'worker', timeout: 60_000 },
  ],
  hasSplash: [false, { option: true }],
  baseURL: async ({ backend }, use) => use(backend.address),
  context: async ({ context, serviceWorkers }, use) => {
    // `saveData` prevents the app from loading the code of all pages in advance, which would double the time of a test. Only the offline
    // tests need this code: these are the tests that allow service workers.
    if (serviceWorkers === 'block') await context.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
    await use(context)
  },
  page: async ({ page, hasSplash }, use) => {
    if (!hasSplash) await skipSplash(page)
    await use(page)
  },
})

async function buildTestApp(testApp: string, outDir: string): Promise<string> {
  const choose = { name: 'testApp', transformIndexHtml: { order: 'pre' as const, handler: (html: string) => html.replace('TEST_APP', testApp) } }
  await build({ root: 'tests/testApps', publicDir: '../../public', configFile: 'vite.config.ts', plugins: [choose], build: { outDir }, logLevel: 'error' })
  return outDir
}

/**
 * The shortest time between two taps, in milliseconds. The app treats faster taps in the same place as a double tap. To test a double tap,
 * use `dblclick`.
 */
const pause = 360

/** Makes Playwright's `tap` wait until `pause` milliseconds have passed since the previous tap. */
async function pauseBetweenTaps(browser: Browser): Promise<void> {
  const page = await browser.newPage()
  const prototype = Object.getPrototypeOf(page.locator('html')) as Locator
  await page.close()
  const { tap } = prototype
  let last = 0
  prototype.tap = async function (...options) {
    await new Promise((resolve) => setTimeout(resolve, last + pause - Date.now()))
    await tap.apply(this, options)
    last = Date.now()
  }
}
