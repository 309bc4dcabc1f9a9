import type { Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { button, expect, logInByHand, notice, pickFile, speak, test, top, type World } from './app'

test.use({
  isForNetwork: true,
  // The phone was asked about the certificate.
  ignoreHTTPSErrors: true,
  permissions: ['notifications', 'microphone'],
  launchOptions: { executablePath: findChromium(), args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'] },
})

/** Comes in with a code and opens the chat with somebody. */
async function openRoom(page: Page, world: World, mobile: string, peer: string): Promise<void> {
  await page.goto('/#/pages/login/login-yzm')
  await logInByHand(page, world, mobile)
  await expect(notice(page)).toHaveText('登录成功')
  await page.goto(`/#/chatSub/room/single?id=${peer}`)
  await expect(page.locator(`${top} .msg`).first()).toBeVisible()
}

test("at the machine's own address two phones send each other a text, a picture and a voice message", async ({ page, browser, world }) => {
  const other = await (await browser.newContext()).newPage()
  await openRoom(page, world, '13800000001', '10002')
  await openRoom(other, world, '13800000002', '10001')
  const last = other.locator(`${top} .msg`).last()

  await page.locator(`${top} textarea`).fill('我在手机上了')
  await button(page, '发送').tap()
  await expect(last).toContainText('我在手机上了')

  await button(page, '更多').tap()
  await pickFile(page, button(page, '图片'), page.getByRole('button', { name: '从相册选择' }))
  await expect.poll(() => last.locator('img').last().evaluate((picture: HTMLImageElement) => picture.src.startsWith(location.origin + '/bucket/') && picture.naturalWidth)).toBeGreaterThan(0)

  await speak(page)
  await last.getByRole('button', { name: '播放语音 2秒' }).tap()
  await expect(last.getByRole('button', { name: '停止语音 2秒' })).toBeVisible()
  await other.context().close()
})
