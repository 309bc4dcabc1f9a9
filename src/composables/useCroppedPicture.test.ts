import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { uploadFile } from '@/media'
import { notice } from '@/platform/notices'
import { cropImage } from './cropImage'
import { useCroppedPicture } from './useCroppedPicture'

vi.mock('./cropImage', () => ({ cropImage: vi.fn() }))
vi.mock('@/media', () => ({ uploadFile: vi.fn() }))

let scope = effectScope()
let uploads: { store: (address: string) => void; fail: (error: Error) => void }[] = []

beforeEach(() => {
  scope = effectScope()
  uploads = []
  notice.text = ''
  vi.mocked(cropImage).mockReset().mockResolvedValueOnce('first').mockResolvedValueOnce('second')
  vi.mocked(uploadFile).mockImplementation(() => new Promise((store, fail) => uploads.push({ store, fail })))
})

async function picking(times: number) {
  const picture = scope.run(() => useCroppedPicture({ width: 400 }))
  if (!picture) throw new Error('The scope has ended')
  picture.load('/old')
  const picks = Array.from({ length: times }, () => picture.pick())
  await vi.waitFor(() => expect(uploads).toHaveLength(times))
  return { picture, picks }
}

it('shows a picture at once, and returns its URL after the upload', async () => {
  const { picture, picks } = await picking(1)
  expect(picture).toMatchObject({ shown: 'first', address: '/old', isUploading: true })
  uploads[0]?.store('/new')
  expect(await picks[0]).toBe('/new')
  expect(picture).toMatchObject({ shown: 'first', address: '/new', isUploading: false })
})

it('keeps the picture that was picked last, whichever upload ends last', async () => {
  const { picture, picks } = await picking(2)
  uploads[1]?.store('/second')
  uploads[0]?.store('/first')
  expect(await Promise.all(picks)).toEqual([undefined, '/second'])
  expect(picture).toMatchObject({ shown: 'second', address: '/second' })
})

it('restores the old picture after a failed upload, without a message if the page was closed', async () => {
  const { picture, picks } = await picking(1)
  uploads[0]?.fail(new Error('文件上传失败'))
  expect(await picks[0]).toBeUndefined()
  expect(picture).toMatchObject({ shown: '/old', address: '/old', isUploading: false })
  expect(notice.text).toBe('文件上传失败')

  notice.text = ''
  const again = picture.pick()
  await vi.waitFor(() => expect(uploads).toHaveLength(2))
  scope.stop()
  uploads[1]?.fail(new Error('文件上传失败'))
  expect(await again).toBeUndefined()
  expect(notice.text).toBe('')
})
