import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { MediaItem } from '../src/api/records'
import { delayRequests, expect, pickFiles, pickPhoto, test } from './app'

test.use({ testApp: 'media' })
test.beforeEach(({ page }) => page.goto('/'))

interface PickedFile {
  name: string
  mimeType: string
  buffer: Buffer
}
const photo = (name: string): PickedFile => ({ name, mimeType: 'image/jpeg', buffer: readFileSync('tests/files/sideways.jpg') })
const heic: PickedFile = { name: 'IMG_1.HEIC', mimeType: '', buffer: readFileSync('tests/files/photo.heic') }

async function pick(page: Page, kind: string, files: PickedFile[]) {
  const buttons = [page.getByRole('button', { name: kind, exact: true }), ...(['pictures', 'video'].includes(kind) ? [page.getByText('从相册选择')] : [])]
  await pickFiles(page, files, ...buttons)
}

async function stored(page: Page): Promise<MediaItem[]> {
  await expect(page.locator('output')).not.toBeEmpty()
  return JSON.parse((await page.locator('output').textContent()) ?? '') as MediaItem[]
}

const sizeOf = (page: Page, address: string) =>
  page.evaluate(async (src) => {
    const { width, height } = await createImageBitmap(await (await fetch(src)).blob())
    return `${width}x${height}`
  }, address)

test('uploaded pictures are upright, in the chosen order, and have a small copy', async ({ page }) => {
  await delayRequests(page, '**/bucket/', 100)
  const photos = Array.from({ length: 8 }, (_, index) => photo(`${index}.jpg`))
  await pick(page, 'pictures', [...photos, heic])
  await page.getByRole('button', { name: 'remove' }).nth(2).tap()
  await page.getByRole('button', { name: 'first' }).last().tap()

  const items = await stored(page)
  expect(items.map(({ sortNo, width, height }) => `${sortNo}: ${width}x${height}`)).toEqual(['0: 160x120', ...[1, 2, 3, 4, 5, 6, 7].map((place) => `${place}: 120x160`)])
  const [converted, sideways] = items
  expect(converted?.mediaUrl).toMatch(/\.jpg$/)
  expect(sideways?.smallUrl).toBe(sideways?.mediaUrl.replace(/\/(?=[^/]*$)/, '/small/'))
  expect(await sizeOf(page, converted?.mediaUrl ?? '')).toBe('160x120')
  expect(await sizeOf(page, sideways?.smallUrl ?? '')).toBe('72x96')
})

test('uploads continue after a lost connection, and are removed if the server refuses them', async ({ page, context }) => {
  await page.route('**/bucket/', async (route) => {
    await context.setOffline(true)
    await route.abort()
  }, { times: 1 })
  await pick(page, 'pictures', Array.from({ length: 5 }, (_, index) => photo(`${index}.jpg`)))
  await expect(page.getByText('网络连接断开，恢复后继续上传')).toBeVisible()
  await context.setOffline(false)
  expect(await stored(page)).toHaveLength(5)

  await page.route('**/bucket/', (route) => route.fulfill({ status: 403 }), { times: 3 })
  await pick(page, 'pictures', [photo('refused.jpg')])
  await expect(page.getByText('文件上传失败')).toBeVisible()
  expect(await stored(page)).toHaveLength(5)
})

test('the user must tap again if the first tap is too old to open the file picker', async ({ page }) => {
  await page.evaluate(() => Object.defineProperty(navigator, 'userActivation', { value: { isActive: false } }))
  await page.getByRole('button', { name: 'pictures' }).tap()
  await page.getByText('从相册选择').tap()
  await pickPhoto(page, page.getByRole('button', { name: '打开相册' }))
  expect(await stored(page)).toHaveLength(1)
})

test('an invalid picture is removed with a message', async ({ page }) => {
  await pick(page, 'pictures', [{ name: 'broken.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') }, photo('1.jpg')])
  await expect(page.getByText('图片无法读取，请换一张')).toBeVisible()
  expect(await stored(page)).toHaveLength(1)
})

test('a large video is compressed, and keeps its sound and orientation', async ({ page }) => {
  // Adds four megabytes of empty data to the end of the clip, so that the file is large enough to be compressed.
  const nothing = Buffer.alloc(4_000_000)
  nothing.writeUInt32BE(nothing.length)
  nothing.write('free', 4)
  await pick(page, 'video', [{ name: 'clip.mov', mimeType: 'video/quicktime', buffer: Buffer.concat([readFileSync('tests/files/clip.mp4'), nothing]) }])
  const [video] = await stored(page)
  expect(video).toMatchObject({ width: 720, height: 1280, smallUrl: video?.mediaUrl.replace(/([^/]*)\.mp4$/, 'small/$1.jpg') })
  expect(await sizeOf(page, video?.smallUrl ?? '')).toBe('720x1280')
  const body = await (await page.request.get(video?.mediaUrl ?? '')).body()
  expect(body.length).toBeLessThan(100_000)
  expect(['avc1', 'mp4a'].filter((codec) => body.includes(codec))).toHaveLength(2)
})

test('an avatar can be cropped from a photo', async ({ page }) => {
  const avatar = page.getByAltText('avatar')
  await pick(page, 'avatar', [photo('me.jpg')])
  await page.getByRole('button', { name: '完成' }).tap()
  await expect(avatar).toHaveAttribute('src', /^blob:.*\.jpg$/)
  expect(await sizeOf(page, (await avatar.getAttribute('src')) ?? '')).toBe('600x600')
  await pick(page, 'avatar', [photo('me.jpg')])
  await page.goBack()
  await expect(avatar).toHaveAttribute('src', 'none')
})

test('a QR code that the app draws can be scanned from a picture', async ({ page }) => {
  const buffer = await page.getByAltText('code').screenshot()
  await page.getByRole('button', { name: 'scan' }).tap()
  await pick(page, '相册', [{ name: 'code.png', mimeType: 'image/png', buffer }])
  await expect(page.getByRole('note')).toHaveText('https://example.com/#/pages/my?name=猫&狗')
})
