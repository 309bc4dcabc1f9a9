import type { Browser, CDPSession, Page } from '@playwright/test'

/** What the measurements of `bench.ts` share. */
export const rounds = 5

export async function phone(browser: Browser): Promise<{ page: Page; devtools: CDPSession }> {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2, hasTouch: true, locale: 'zh-CN', serviceWorkers: 'block', permissions: ['notifications'] })
  // The loader of this file names functions with a helper that a page doesn't have.
  await context.addInitScript('globalThis.__name = (named) => named')
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, devtools }
}

/** No more than 5 of 100 frames take longer. */
export function slowFrame(frames: number[]): number {
  return frames.sort((one, other) => one - other)[Math.floor(frames.length * 0.95)] ?? Infinity
}

export function median(values: number[]): number {
  return values.sort((one, other) => one - other)[Math.floor(values.length / 2)] ?? Infinity
}

/** Notes every frame from now on, and the most elements that there were at once. */
export async function watchFrames(page: Page) {
  await page.evaluate(() => {
    const seen = { frames: [] as number[], elements: 0 }
    Object.assign(window, { seen })
    let last = performance.now()
    // The time of the frame itself, not of the moment when this code had its turn.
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

/** For what takes long and sees thousands of frames, or answers several questions: one run is enough. */
export function once<Where, Result>(measure: (browser: Browser, where: Where) => Promise<Result>) {
  let result: Promise<Result> | undefined
  return (browser: Browser, where: Where): Promise<Result> => (result ??= measure(browser, where))
}
