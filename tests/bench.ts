import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, type Browser, type CDPSession, type Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { startServer } from '../scripts/server.mjs'

/** How fast the app feels on a phone: measured with the processor slowed four times. `npm run bench`. */
const rounds = 5

interface Measurement {
  what: string
  limit: number
  unit: string
  measure: (browser: Browser, address: string) => Promise<number>
}

const firstCard = '[data-card]'

const measurements: Measurement[] = [
  { what: 'first load: script, style and fonts', limit: 110, unit: 'kB', measure: firstLoad },
  { what: 'start to first screen', limit: 1000, unit: 'ms', measure: firstScreen },
  { what: 'tap to the next page, 20 pages open', limit: 100, unit: 'ms', measure: nextPage },
  { what: 'elements left by 200 pages', limit: 0, unit: '', measure: async (...where) => (await leftovers(...where)).Nodes },
  { what: 'listeners left by 200 pages', limit: 0, unit: '', measure: async (...where) => (await leftovers(...where)).JSEventListeners },
  { what: 'memory left by 200 pages', limit: 200, unit: 'kB', measure: async (...where) => (await leftovers(...where)).JSHeapUsedSize / 1024 },
]

async function phone(browser: Browser): Promise<{ page: Page; devtools: CDPSession }> {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2, hasTouch: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, devtools }
}

async function firstLoad(browser: Browser, address: string): Promise<number> {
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

async function firstScreen(browser: Browser, address: string): Promise<number> {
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

/** Opens a page by its address, as a tap on a link does, and gives the time until its first frame is drawn. */
function openPage(page: Page, route: string): Promise<number> {
  return page.evaluate(
    (to) =>
      new Promise<number>((resolve) => {
        const pages = document.querySelectorAll('.page').length
        const start = performance.now()
        const look = () => {
          const isThere = document.querySelectorAll('.page').length > pages && document.querySelector('.page:not(.is-under) .scroll-content > *')
          if (isThere) setTimeout(() => resolve(performance.now() - start))
          else requestAnimationFrame(look)
        }
        location.hash = to
        look()
      }),
    `#/${route}`,
  )
}

const plainPage = 'components/customerHeader/customerHeader/customerHeader'

async function nextPage(browser: Browser, address: string): Promise<number> {
  const { page } = await phone(browser)
  await page.goto(address)
  await page.waitForSelector(firstCard)
  for (let count = 0; count < 20; count++) await openPage(page, `${plainPage}?n=${count}`)
  const time = await openPage(page, 'pages/home/index')
  await page.context().close()
  return time
}

async function leftovers(browser: Browser, address: string) {
  const { page, devtools } = await phone(browser)
  await page.goto(address)
  await page.waitForSelector(firstCard)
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

const data = mkdtempSync(join(tmpdir(), 'lumeko-'))
const server = await startServer(['--port', '0', '--im-port', '0', '--data', data])
const browser = await chromium.launch({ executablePath: findChromium() })
const wanted = process.argv[2] ?? ''
let isTooSlow = false

for (const { what, limit, unit, measure } of measurements.filter((each) => each.what.includes(wanted))) {
  const values: number[] = []
  for (let round = 0; round < rounds; round++) values.push(await measure(browser, server.address))
  const median = values.sort((one, other) => one - other)[Math.floor(rounds / 2)] ?? Infinity
  isTooSlow ||= median > limit
  console.log(`${median > limit ? '✗' : '✓'} ${what.padEnd(44)} ${median.toFixed(0).padStart(6)} ${unit.padEnd(3)} (at most ${limit})`)
}

await browser.close()
await server.stop()
rmSync(data, { recursive: true })
process.exitCode = isTooSlow ? 1 : 0
