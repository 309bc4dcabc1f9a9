import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base } from '@playwright/test'
import { startServer } from '../scripts/server.mjs'

export { expect } from '@playwright/test'

interface World {
  address: string
  smsCode: string
}

/**
 * The built app on a backend with a fresh world of its own, one for each worker. The splash would only take time: a
 * test that wants it sets `hasSplash`.
 */
export const test = base.extend<{ hasSplash: boolean }, { world: World }>({
  world: [
    async ({}, use) => {
      const data = mkdtempSync(join(tmpdir(), 'lumeko-'))
      const server = await startServer(['--port', '0', '--im-port', '0', '--data', data])
      await use(server)
      await server.stop()
      rmSync(data, { recursive: true })
    },
    { scope: 'worker' },
  ],
  hasSplash: [false, { option: true }],
  baseURL: async ({ world }, use) => use(world.address),
  page: async ({ page, hasSplash }, use) => {
    if (!hasSplash) await page.route('**/advertInfo/getStartImg', (route) => route.abort())
    await use(page)
  },
})
