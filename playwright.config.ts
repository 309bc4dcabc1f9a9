import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

export default defineConfig({
  testDir: 'tests',
  forbidOnly: Boolean(process.env.CI),
  // Each has a browser and a backend: one keeps a core busy and takes up to a gigabyte.
  workers: Math.min(availableParallelism(), 8),
  timeout: 60_000,
  // On a busy machine a road can come too late. One that needs its second try is listed as flaky.
  retries: 1,
  expect: { timeout: 15_000 },
  reporter: [['list']],
  use: {
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'zh-CN',
    // Else the app asks for them on the home page, over what a test looks at.
    permissions: ['notifications'],
    // What a worker answers never reaches the routes by which a test changes the network.
    serviceWorkers: 'block',
    // Tracing every road would take a quarter more time.
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
