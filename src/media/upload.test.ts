import { readFileSync } from 'node:fs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ajax } from '@/api/mainAjax'
import { BUCKET_URL } from '@/config'
import { upload } from '@/platform/http'
import { keepFile } from '@/platform/localFiles'
import { compress } from './smallCopy'
import { uploadFile } from './upload'
import { withoutPlace } from './withoutPlace'

vi.mock('@/api/mainAjax', () => ({ ajax: vi.fn() }))
vi.mock('@/platform/http', () => ({ upload: vi.fn() }))

const photo = () => keepFile(new Blob(['photo'], { type: 'image/jpeg' }), '猫 #1?.JPG')

beforeEach(() => {
  vi.clearAllMocks()
  uploadFile.canal = '2'
  vi.mocked(ajax).mockResolvedValue({ credentials: { tmpSecretId: 'id', tmpSecretKey: 'key', sessionToken: 'token' } })
  vi.mocked(upload).mockResolvedValue({ text: '', statusCode: 204 })
})

test('the address of a file consists of its folder, name and extension', async () => {
  const png = 'data:image/png;base64,AAAA'
  expect(await uploadFile({ file: photo(), pre: 'small/', key: 'ab12' })).toBe(`${BUCKET_URL}/small/ab12.JPG`)
  expect(await uploadFile({ file: { path: png }, key: 'x' })).toBe(`${BUCKET_URL}/x.png`)
  expect(await uploadFile({ file: 'data:image/jpeg;base64,AAAA', key: 'x' })).toBe(`${BUCKET_URL}/x.jpg`)
  const [one, other] = await Promise.all([uploadFile({ file: photo() }), uploadFile({ file: photo() })])
  expect(one).toMatch(/\/[\da-f-]{36}\.JPG$/)
  expect(one).not.toBe(other)
  expect(ajax).toHaveBeenCalledTimes(5)
})

test('a failed upload is reported as an error', async () => {
  await expect(uploadFile({})).rejects.toThrow('file不能为空')
  vi.mocked(upload).mockResolvedValueOnce({ text: '', statusCode: 200 })
  await expect(uploadFile({ file: photo() })).rejects.toThrow('文件上传失败')
  vi.mocked(upload).mockRejectedValueOnce(new Error('offline'))
  await expect(uploadFile({ file: photo() })).rejects.toThrow('文件上传失败')
  uploadFile.canal = '3'
  await expect(uploadFile({ file: photo() })).rejects.toThrow('文件上传失败')
  expect(upload).toHaveBeenCalledTimes(2)
})

test("returns the address that the app's own server has sent", async () => {
  uploadFile.canal = '1'
  vi.mocked(upload).mockResolvedValue({ text: JSON.stringify({ retCode: '000000', data: { filePath: 'http://files/a.jpg' } }), statusCode: 200 })
  expect(await uploadFile({ file: photo() })).toBe('http://files/a.jpg')
  expect(ajax).not.toHaveBeenCalled()
})

test.each(['1', '2'])('with channel %s, a photo is uploaded without the place where it was taken', async (canal) => {
  uploadFile.canal = canal
  vi.mocked(upload).mockResolvedValue({ text: JSON.stringify({ retCode: '000000', data: {} }), statusCode: 204 })
  const taken = new Blob([readFileSync('tests/files/sideways.jpg')])
  await uploadFile({ file: keepFile(taken, '1.jpg') })
  expect(await vi.mocked(upload).mock.lastCall?.[0].file.text()).toBe(await (await withoutPlace(taken)).text())
})

test('signs an upload only when it can start', async () => {
  const running: (() => void)[] = []
  vi.mocked(upload).mockImplementation(() => new Promise((resolve) => running.push(() => resolve({ text: '', statusCode: 204 }))))
  const all = Promise.all(Array.from({ length: 9 }, () => uploadFile({ file: photo() })))
  await vi.waitFor(() => expect(running).toHaveLength(4))
  expect(ajax).toHaveBeenCalledTimes(4)
  while (running.length) {
    running.shift()?.()
    await new Promise((resolve) => setTimeout(resolve))
  }
  expect(await all).toHaveLength(9)
})

test.each([
  ['2', 'http://b/abc.png', 1, 'http://b/small/abc.png'],
  ['1', 'http://b/abc.mp4', 2, 'http://b/small/abc.jpg'],
  ['4', 'http://b/abc.png', 1, 'http://b/abc.png'],
  ['4', 'http://b/abc.mp4', 2, 'http://b/abc.mp4?x-oss-process=video/snapshot,t_1600,f_jpg,w_0,h_0,m_fast,ar_auto'],
  ['2', '', 1, ''],
] as const)('with channel %s, the small copy of "%s" (type %i) has the address "%s"', (canal, address, type, small) => {
  uploadFile.canal = canal
  expect(compress(address, type)).toBe(small)
  expect(ajax).toHaveBeenCalledTimes(address && canal !== '4' ? 1 : 0)
})
