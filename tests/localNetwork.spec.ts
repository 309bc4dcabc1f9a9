import type { Page } from '@playwright/test'
import { type Backend, button, currentPage, expect, fakeMedia, logInOnPage, pickPhoto, recordVoice, test, toast } from './app'

test.use({
  ...fakeMedia,
  isOnNetwork: true,
  // Accepts the self-signed certificate of the backend, as users have to do on a real phone.
  ignoreHTTPSErrors: true,
  permissions: ['notifications', 'microphone'],
})

/** Logs a user in with an SMS code, and opens the chat with the user `peer`. */
async function openRoom(page: Page, backend: Backend, mobile: string, peer: string): Promise<void> {
  await page.goto('/#/pages/login/login-yzm')
  await logInOnPage(page, backend, mobile)
  await expect(toast(page)).toHaveText('登录成功')
  await page.goto(`/#/chatSub/room/single?id=${peer}`)
  await expect(page.locator(`${currentPage} .msg`).first()).toBeVisible()
}

test('two phones in the local network can send each other texts, pictures and voice messages', async ({ page, browser, backend }) => {
  const other = await (await browser.newContext()).newPage()
  await openRoom(page, backend, '13800000001', '10002')
  await openRoom(other, backend, '13800000002', '10001')
  const last = other.locator(`${currentPage} .msg`).last()

  await page.locator(`${currentPage} textarea`).fill('我在手机上了')
  await button(page, '发送').tap()
  await expect(last).toContainText('我在手机上了')

  await button(page, '更多').tap()
  await pickPhoto(page, button(page, '图片'), page.getByRole('button', { name: '从相册选择' }))
  await expect.poll(() => last.locator('img').last().evaluate((picture: HTMLImageElement) => picture.src.startsWith(location.origin + '/bucket/') && picture.naturalWidth)).toBeGreaterThan(0)

  await recordVoice(page)
  await last.getByRole('button', { name: /播放语音 [1-9]/ }).tap()
  await expect(last.getByRole('button', { name: /停止语音 [1-9]/ })).toBeVisible()
  await other.context().close()
})
