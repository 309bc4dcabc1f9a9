import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

export default defineConfig({
  testDir: 'tests',
  forbidOnly: Boolean(process.env.CI),
  // Each worker runs a browser and a backend, which keep one core busy and take up to 1 GB of memory.
  workers: Math.min(availableParallelism(), 8),
  timeout: 60_000,
  // A failed test runs once more, because tests can time out on a busy machine. If it then passes, it is listed as flaky.
  retries: 1,
  expect: { timeout: 15_000 },
  reporter: [['list']],
  use: {
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'zh-CN',
    // Without this permission, the app can open a dialog that covers the elements of a test.
    permissions: ['notifications'],
    // Tests simulate network faults with `page.route`, which can't change the requests that a service worker answers.
    serviceWorkers: 'block',
    // Only the second try of a test is traced, because tracing takes time.
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
