import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test as base, type Browser, type Locator, type Page } from '@playwright/test'
import { build } from 'vite'
import { startServer } from '../scripts/server.mjs'

export { expect }

/** The page that the user sees. */
export const top = '.page:not(.is-under, .page-leave-active)'
export const shown = (page: Page) => page.locator(top)
export const isOn = (page: Page, route: string | RegExp) => expect(shown(page)).toHaveAttribute('data-route', route)
export const button = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name, exact: typeof name === 'string' })

/** Opens an address in the app as it stands. */
export const open = (page: Page, address: string) => page.evaluate((to) => void (location.hash = `#/${to}`), address)

/** What lies over it: the latest question or sheet, and the words that go by themselves. */
export const dialog = (page: Page) => page.getByRole('dialog').last()
export const answer = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).tap()
export const notice = (page: Page) => page.locator('.notice')

/** Taps its way to the phone's files and chooses a photo that lies on its side. */
export async function pickFile(page: Page, ...buttons: Locator[]) {
  const chooser = page.waitForEvent('filechooser')
  for (const each of buttons) await each.tap()
  await (await chooser).setFiles('tests/files/sideways.jpg')
}

/** Chooses a head picture, cuts it as is offered, and waits until it has arrived. */
export async function pickAvatar(page: Page, name: string) {
  await pickFile(page, button(page, name))
  await button(page, '完成').tap()
  await expect(button(page, name).filter({ has: page.locator('img'), hasNot: page.locator('.spinner') })).toBeVisible()
}

/** Fills in a new address for parcels, up to the tap that saves it. */
export async function writeAddress(page: Page, street: string) {
  await shown(page).getByRole('textbox', { name: '收货人' }).fill('阿福')
  await shown(page).getByRole('textbox', { name: '详细地址' }).fill(street)
  await button(page, /选择地区/).tap()
  // The only city of its kind needs no tap.
  for (const region of ['北京市', '东城区']) await dialog(page).getByRole('radio', { name: region }).tap()
  await answer(page, '确定')
}

/** Logs in as people do, on the login page that is open. */
export async function logInByHand(page: Page, { smsCode }: World, mobile: string) {
  await shown(page).getByPlaceholder('请输入手机号').fill(mobile)
  await button(page, /获取.*验证码/).tap()
  await answer(page, '同意并继续')
  await expect(shown(page)).toContainText('已发送验证码')
  await page.keyboard.type(smsCode)
}

/** So many pictures or videos lie in the form, and all of them have arrived. */
export const hasUploaded = (page: Page, count = 1) => expect(shown(page).locator('.media-tile:not(:has(.media-ring))')).toHaveCount(count)

/** Does what scrolls a box, and waits until that has come to rest. */
export async function scroll(box: Locator, move: () => Promise<unknown>) {
  const scrolling = await box.evaluateHandle((area) => ({ end: new Promise((resolve) => area.addEventListener('scrollend', resolve, { once: true })) }))
  await move()
  await scrolling.evaluate(({ end }) => end)
}

/** Waits until nothing has changed there for a while: what must not happen had its time. */
export const settle = (part: Locator) =>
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

/** For what takes more than a tap: a finger that rests, moves and lets go. */
export async function fingerOn(page: Page) {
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

/** Rests a finger on the button of a chat until two seconds are recorded. */
export async function speak(page: Page) {
  await shown(page).getByRole('button', { name: '语音', exact: true }).tap()
  const finger = await fingerOn(page)
  await finger.down(...(await middleOf(page.getByRole('button', { name: '按住说话' }))))
  await expect(page.getByText('松开即可发送，上划取消 2″')).toBeVisible()
  await finger.up()
}

/** Keeps the next request to this address until the test lets it go on, or lets it fail. */
export async function hold(page: Page, url: string | RegExp, end: 'continue' | 'abort' = 'continue'): Promise<() => void> {
  let release = () => {}
  const isReleased = new Promise<void>((resolve) => (release = resolve))
  await page.route(url, async (route) => {
    await isReleased
    await route[end]()
  }, { times: 1 })
  return release
}

/** Lets the server refuse all requests to this path, with a message for the user. */
export const refuse = (page: Page, path: string | RegExp, retDesc = '服务器繁忙') => page.route(path, (route) => route.fulfill({ json: { retCode: '100002', retDesc } }))

/** The server does what it is asked for next, and nobody hears of it. */
export const loseReply = (page: Page, path: string) =>
  page.route(`**${path}`, async (route) => {
    await route.fetch()
    await route.abort()
  }, { times: 1 })

export interface World {
  address: string
  smsCode: string
  resetCode: string
}

/** What the backend has written since the last road: shown only with one that failed. */
const complaints: string[] = []
const tellComplaints = () => complaints.forEach((line) => console.error(line))

interface Options {
  /** A file of `tests/testApps/` to show in place of the app: a few plain pages on which shared parts are tried. */
  testApp: string | undefined
  /** The backend lets the whole network in, by HTTPS. */
  isForNetwork: boolean
}

/**
 * The built app (from `dist`, or where DIST says) on a backend with a fresh world of its own, one for each worker. The splash would only take time: a
 * test that wants it sets `hasSplash`.
 */
export const test = base.extend<{ hasSplash: boolean; blame: void }, Options & { world: World; pace: void }>({
  blame: [
    async ({}, use, road) => {
      await use()
      if (road.status !== road.expectedStatus) tellComplaints()
      complaints.length = 0
    },
    { auto: true },
  ],
  pace: [async ({ browser }, use) => use(await tapAsPeopleDo(browser)), { scope: 'worker', auto: true }],
  testApp: [undefined, { option: true, scope: 'worker' }],
  isForNetwork: [false, { option: true, scope: 'worker' }],
  world: [
    async ({ testApp, isForNetwork }, use) => {
      const folder = mkdtempSync(join(tmpdir(), 'lumeko-'))
      try {
        const dist = testApp ? await buildTestApp(testApp, join(folder, 'dist')) : (process.env.DIST ?? 'dist')
        const server = await startServer(['--port', '0', '--data', join(folder, 'data'), '--dist', dist, ...(isForNetwork ? ['--host'] : [])], (line) => complaints.push(line))
        await use(server)
        await server.stop()
      } catch (error) {
        tellComplaints()
        throw error
      } finally {
        rmSync(folder, { recursive: true })
      }
    },
    { scope: 'worker', timeout: 60_000 },
  ],
  hasSplash: [false, { option: true }],
  baseURL: async ({ world }, use) => use(world.address),
  // Fetching the whole app ahead would take half of a road's time. It matters to those who are about to lose the network.
  context: async ({ context, serviceWorkers }, use) => {
    if (serviceWorkers === 'block') await context.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
    await use(context)
  },
  page: async ({ page, hasSplash }, use) => {
    if (!hasSplash) await page.route('**/advertInfo/getStartImg', (route) => route.abort())
    await use(page)
  },
})

async function buildTestApp(testApp: string, outDir: string): Promise<string> {
  const choose = { name: 'testApp', transformIndexHtml: { order: 'pre' as const, handler: (html: string) => html.replace('TEST_APP', testApp) } }
  await build({ root: 'tests/testApps', publicDir: '../../public', configFile: 'vite.config.ts', plugins: [choose], build: { outDir }, logLevel: 'error' })
  return outDir
}

/** In milliseconds. A quicker tap in the same place counts as the second half of a double tap, which `dblclick` tries. */
const pause = 360

/** People look before they tap again. */
async function tapAsPeopleDo(browser: Browser): Promise<void> {
  const page = await browser.newPage()
  const finger = Object.getPrototypeOf(page.locator('html')) as Locator
  await page.close()
  const { tap } = finger
  let last = 0
  finger.tap = async function (...options) {
    await new Promise((resolve) => setTimeout(resolve, last + pause - Date.now()))
    await tap.apply(this, options)
    last = Date.now()
  }
}
