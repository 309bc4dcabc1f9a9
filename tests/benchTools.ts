import type { Browser, CDPSession, Page } from '@playwright/test'

/** How often a measurement is repeated, unless it uses `once`. The result is the median. */
export const rounds = 5

export async function phone(browser: Browser): Promise<{ page: Page; devtools: CDPSession }> {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2, hasTouch: true, locale: 'zh-CN', serviceWorkers: 'block', permissions: ['notifications'] })
  // The benchmark runs with `tsx`, which adds calls of a function `__name` to the code. The browser doesn't have this function, so it is
  // defined here.
  await context.addInitScript('globalThis.__name = (named) => named')
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, devtools }
}

/** Returns the duration that 95% of the frames don't exceed, in milliseconds. */
export function slowFrame(frames: number[]): number {
  return frames.sort((one, other) => one - other)[Math.floor(frames.length * 0.95)] ?? Infinity
}

export function median(values: number[]): number {
  return values.sort((one, other) => one - other)[Math.floor(values.length / 2)] ?? Infinity
}

/** Starts to record the duration of each frame and the largest number of elements on the page. Returns a function that reads the result. */
export async function watchFrames(page: Page) {
  await page.evaluate(() => {
    const seen = { frames: [] as number[], elements: 0 }
    Object.assign(window, { seen })
    let last = performance.now()
    // `now` is the start of the frame. `performance.now()` would also include the time until this callback runs.
    const step = (now: number) => {
      seen.frames.push(now - last)
      seen.elements = Math.max(seen.elements, document.body.getElementsByTagName('*').length)
      last = now
      requestAnimationFrame(step)
    }
    requestAnimationFrame(step)
  })
  return () => page.evaluate(() => (window as unknown as { seen: { frames: number[]; elements: number } }).seen)
}

/** Returns a function that runs the measurement only once. All later calls return the first result. */
export function once<Where, Result>(measure: (browser: Browser, where: Where) => Promise<Result>) {
  let result: Promise<Result> | undefined
  return (browser: Browser, where: Where): Promise<Result> => (result ??= measure(browser, where))
}
