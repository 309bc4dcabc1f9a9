import type { Page } from '@playwright/test'
import { expect, test } from './app'

test.use({ testApp: 'phone' })
test.beforeEach(async ({ page }) => {
  await page.goto('/')
  await expect(page.getByRole('button', { name: 'modal' })).toBeVisible()
})

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
const answer = (page: Page) => expect(page.locator('output'))

test('going back closes an open dialog, but not the first page', async ({ page }) => {
  await expect(page).toHaveURL(/#/)
  const here = page.url()
  for (const [service, said] of [
    ['modal', 'false'],
    ['choice', 'nothing'],
    ['map', 'nothing'],
    ['pay', '用户取消'],
    ['notifications', 'closed'],
    ['update', 'false'],
  ] as const) {
    await tap(page, service)
    await expect(page.getByRole('dialog')).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('dialog')).toBeHidden()
    await answer(page).toContainText(said)
    await expect(page).toHaveURL(here)
  }
})

test('enlarged pictures can also be closed with a mouse', async ({ page }) => {
  await tap(page, 'pictures')
  await page.getByText('1 / 2').click()
  await answer(page).toHaveText('nothing')
})

test('the app explains a permission while the phone asks for it', async ({ page }) => {
  const decide = (isGranted: boolean) => page.evaluate((is) => window.dispatchEvent(new CustomEvent('decide', { detail: is })), isGranted)
  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () =>
      new Promise((resolve, reject) => {
        const settle = ({ detail }: CustomEventInit<boolean>) => (detail ? resolve(new MediaStream()) : reject(new DOMException('', 'NotAllowedError')))
        window.addEventListener('decide', settle, { once: true })
      })
  })
  await page.context().clearPermissions()
  for (const [isGranted, said] of [[false, '用户放弃了授权'], [true, 'nothing']] as const) {
    await tap(page, 'camera')
    await expect(page.getByText('拍照/摄像头权限说明')).toBeVisible()
    await decide(isGranted)
    await expect(page.getByText('拍照/摄像头权限说明')).toBeHidden()
    await answer(page).toContainText(said)
  }
})

test('a place can be searched for or chosen on the map', async ({ page, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.25, longitude: 120.15 })
  await tap(page, 'pick')
  await expect(page.getByRole('option', { selected: true })).toContainText('当前位置杭州市西湖区')
  await page.getByPlaceholder('搜索城市或公园').fill('深圳 中山')
  await expect(page.getByRole('option')).toHaveCount(1)
  await page.getByRole('option').tap()
  await tap(page, '确定')
  await answer(page).toHaveText('{"name":"中山公园","address":"深圳市南山区","latitude":22.548,"longitude":113.922}')

  await tap(page, 'pick')
  await expect(page.getByRole('option', { selected: true })).toContainText('当前位置')
  await page.getByRole('dialog').locator('.place-map').hover()
  await page.mouse.down()
  await page.mouse.move(60, 200, { steps: 4 })
  await page.mouse.up()
  await expect(page.getByRole('option', { selected: true })).toContainText('地图位置')
  await tap(page, '确定')
  await answer(page).toContainText('"latitude":30.2')
})

test('the user can choose the result of a simulated service', async ({ page }) => {
  for (const [service, choice, said] of [
    ['wechat', '允许', '"code":"wechat-'],
    ['wechat', '模拟失败', '业务内部错误 -100'],
    ['carrier', '验证码登录', '30002'],
    ['pay', '取消', '用户取消 -2'],
  ] as const) {
    await tap(page, service)
    await page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).tap()
    await answer(page).toContainText(said)
  }
})

test('a payment succeeds only after the server has accepted it', async ({ page }) => {
  // The server refuses the first payment, for example because the order was cancelled.
  const replies = [400, 200]
  await page.route('**/paid', (route) => route.fulfill({ status: replies.shift() }))
  for (const said of ['业务内部错误 -100', 'nothing']) {
    await tap(page, 'pay')
    await expect(page.getByRole('dialog')).toContainText('¥12.50猫粮')
    await tap(page, '确认支付')
    await answer(page).toContainText(said)
  }
  expect(replies).toEqual([])
})

test('an update can be downloaded in the background, and only once', async ({ page, baseURL }) => {
  const apkUrl = `${baseURL}/new.apk`
  const data = { versionName: '99.0', forceUpdate: 0, updateType: 1, apkUrl, fileSize: '32MB', upDesc: '更流畅' }
  await page.route('**/appUpdate/news', (route) => route.fulfill({ json: { retCode: '000000', data } }))
  let arrive = () => {}
  let asked = 0
  await page.route(apkUrl, async (route) => {
    asked += 1
    await new Promise<void>((resolve) => (arrive = resolve))
    await route.fulfill({ body: 'package' })
  })

  await tap(page, 'update')
  await answer(page).toHaveText('true')
  await tap(page, '确认')
  await tap(page, '后台下载')
  await expect(page.getByRole('dialog')).toBeHidden()
  await tap(page, 'update')
  await expect(page.getByText('正在为您下载，请耐心等待')).toBeVisible()
  const saved = page.waitForEvent('download')
  arrive()
  expect((await saved).suggestedFilename()).toBe('new.apk')
  await expect(page.getByRole('dialog')).toBeHidden()
  expect(asked).toBe(1)

  await tap(page, 'update')
  await tap(page, '确认')
  await tap(page, '取消下载')
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect.poll(() => asked).toBe(2)
})
