import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { notice } from '@/platform/notices'
import { chooseImage, chooseVideo } from '@/media/pick'
import { storePicture, storeVideo, type MediaRecord } from '@/media/storeMedia'
import { useMediaEntries } from './useMediaEntries'

vi.mock('@/media/pick', () => ({ chooseImage: vi.fn(), chooseVideo: vi.fn() }))
vi.mock('@/media/storeMedia', async (original) => ({ ...(await original<object>()), storePicture: vi.fn(), storeVideo: vi.fn() }))

/** The uploads that were started. Each one ends when the test calls `finish` or `fail`. */
const uploads: { record: MediaRecord; signal: AbortSignal; finish: () => void; fail: (error: Error) => void }[] = []
let scope: EffectScope

const form = (wishes: Parameters<typeof useMediaEntries>[0]) => {
  const media = scope.run(() => useMediaEntries(wishes))
  if (!media) throw new Error('The scope has ended')
  return media
}
const picks = (...paths: string[]) =>
  vi.mocked(chooseImage).mockResolvedValueOnce({ tempFilePaths: paths, tempFiles: paths.map((path) => ({ path, size: 1 })) })
const shown = (media: ReturnType<typeof useMediaEntries>) => media.entries.map(({ localUrl }) => localUrl).join('')
const settled = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => {
  scope = effectScope()
  uploads.length = 0
  const start = (record: MediaRecord, signal: AbortSignal) =>
    new Promise<void>((resolve, reject) => {
      const finish = () => {
        Object.assign(record, { mediaUrl: `/${record.localUrl}`, finished: true })
        resolve()
      }
      uploads.push({ record, signal, finish, fail: reject })
    })
  vi.mocked(storePicture).mockImplementation((record, _file, { signal }) => start(record, signal))
  vi.mocked(storeVideo).mockImplementation((record, _video, signal) => start(record, signal))
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => scope.stop())

test('pictures can be removed and moved while they upload, and are saved in the order of the grid', async () => {
  const media = form({ pictures: 4 })
  picks('a', 'b', 'c', 'd', 'e')
  await media.pickPictures()
  expect(shown(media)).toBe('abcd')
  const [a, b, , d] = media.entries
  if (!a || !b || !d) throw new Error('Entries are missing')
  media.remove(b)
  media.move(d, 0)
  expect(uploads.map(({ signal }) => signal.aborted)).toEqual([false, true, false, false])

  uploads[1]?.fail(new Error('late'))
  uploads[0]?.finish()
  uploads[2]?.finish()
  await settled()
  expect(media.isUploading).toBe(true)
  uploads[3]?.finish()
  expect(media.isUploading).toBe(false)
  expect(media.stored('picture').map(({ sortNo, mediaUrl }) => `${sortNo}${mediaUrl}`)).toEqual(['0/d', '1/a', '2/c'])
  expect(notice.isShown).toBe(false)
})

test('a failed upload removes its picture and shows the reason', async () => {
  const media = form({ pictures: 9 })
  picks('a', 'b')
  await media.pickPictures()
  uploads[0]?.fail(new Error('文件上传失败'))
  await settled()
  expect(shown(media)).toBe('b')
  expect(notice.text).toBe('文件上传失败')
  uploads[1]?.fail(new TypeError('Failed to fetch'))
  await settled()
  expect(notice.text).toBe('文件上传失败,请稍后尝试')
})

test('in a form for one picture, a new picture replaces the old one, which comes back if the upload fails', async () => {
  const media = form({ pictures: 1 })
  picks('a')
  await media.pickPictures()
  picks('b')
  await media.pickPictures()
  uploads[0]?.fail(new Error('late'))
  uploads[1]?.finish()
  await settled()
  expect(media.stored('picture')).toMatchObject([{ mediaUrl: '/b' }])

  for (const path of ['c', 'd']) {
    picks(path)
    await media.pickPictures()
  }
  expect(shown(media)).toBe('d')
  uploads[3]?.fail(new Error('文件上传失败'))
  await settled()
  expect(media.isUploading).toBe(false)
  expect(media.stored('picture').map(({ mediaUrl }) => mediaUrl)).toEqual(['/b'])
})

test('a form contains either pictures or a video, and refuses videos that are too long', async () => {
  const media = form({ pictures: 9, videoSeconds: 40 })
  const video = { tempFilePath: 'v', tempFile: { path: 'v', size: 1 }, size: 1, width: 16, height: 9 }
  picks('a')
  await media.pickPictures()
  vi.mocked(chooseVideo).mockResolvedValueOnce({ ...video, duration: 40.5 })
  await media.pickVideo()
  expect(notice.text).toBe('请选择40秒以下的视频!')
  vi.mocked(chooseImage).mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('已取消'))
  expect(await media.pickPictures()).toBe(false)
  expect(await media.pickPictures()).toBe(false)
  expect(shown(media)).toBe('a')

  vi.mocked(chooseVideo).mockResolvedValueOnce({ ...video, duration: 40 })
  expect(await media.pickVideo()).toBe(true)
  expect(shown(media)).toBe('v')
  expect(media.hasVideo).toBe(true)
  expect(uploads[0]?.signal.aborted).toBe(true)
  picks('b')
  await media.pickPictures()
  expect(shown(media)).toBe('b')
  expect(media.hasVideo).toBe(false)
})

test('closing the form stops its uploads', async () => {
  const media = form({ pictures: 9 })
  picks('a', 'b')
  await media.pickPictures()
  scope.stop()
  expect(uploads.every(({ signal }) => signal.aborted)).toBe(true)
})

test('saving waits for all uploads, unless one fails, the network is lost or the form is closed', async () => {
  const media = form({ pictures: 9 })
  const pick = async (...paths: string[]) => {
    picks(...paths)
    await media.pickPictures()
  }
  expect(await media.untilStored()).toBe(true)
  await pick('a')
  const allThree = media.untilStored()
  await pick('b')
  await pick('c')
  const [, b] = media.entries
  if (b) media.remove(b)
  uploads[1]?.fail(new Error('已取消'))
  uploads[0]?.finish()
  await settled()
  expect(await Promise.race([allThree, Promise.resolve('waits')])).toBe('waits')
  uploads[2]?.finish()
  expect(await allThree).toBe(true)

  await pick('d', 'e')
  const failed = media.untilStored()
  uploads[3]?.fail(new Error('文件上传失败'))
  expect(await failed, 'does not wait for the other uploads').toBe(false)
  const cutOff = media.untilStored()
  if (uploads[4]) uploads[4].record.waitsForNetwork = true
  expect(await cutOff).toBe(false)
  expect(notice.text).toBe('网络连接断开，恢复后继续上传')

  if (uploads[4]) uploads[4].record.waitsForNetwork = false
  const left = media.untilStored()
  scope.stop()
  uploads[4]?.fail(new Error('已取消'))
  expect(await left).toBe(false)
})
