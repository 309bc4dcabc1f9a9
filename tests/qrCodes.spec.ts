import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { logIn } from '../server/testing'
import type { GroupDetail } from '../src/api/group'
import { button, expect, expectRoute, pickFiles, shown, tapInDialog, test } from './app'
import { startLoggedIn } from './session'

/** Saves the open card with a QR code as a picture, and scans this picture with the app. */
async function scanSavedCard(page: Page) {
  const saving = page.waitForEvent('download')
  await button(page, '保存到手机').tap()
  const buffer = await readFile(await (await saving).path())

  await page.goto('/#/pages/home/home?cur=4')
  await button(page, '扫一扫').tap()
  await pickFiles(page, { name: 'card.jpg', mimeType: 'image/jpeg', buffer }, page.getByRole('button', { name: '相册' }))
}

test('scanning the saved card of a user opens their page', async ({ page, backend }) => {
  await startLoggedIn(page, backend, '13922220003')
  await page.goto('/#/pagesSub/user/detail?id=10008')
  await button(page, '更多').tap()
  await tapInDialog(page, 'TA的二维码')
  await scanSavedCard(page)
  await expectRoute(page, 'pages/my/my-info')
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText('王阿姨的后院')
})

test('scanning the saved card of a group opens the group', async ({ page, backend }) => {
  const { call } = await logIn(backend, '13933330031')
  const { id } = await call<GroupDetail>('im/userGroup/create', { name: '扫一扫俱乐部', isPublic: 1 })
  await startLoggedIn(page, backend, '13933330031')
  await page.goto(`/#/chatSub/group/qrcode?id=${id}`)
  await scanSavedCard(page)
  await expectRoute(page, 'chatSub/group/facade')
  await expect(shown(page)).toContainText('扫一扫俱乐部')
  await expect(button(page, '立即聊天')).toBeVisible()
})
