import { beforeEach, expect, test, vi } from 'vitest'
import { latestVersion, type AppUpdate } from '@/api/system'
import { BASE_URL } from '@/config'
import { installPackage } from '@/platform/runtime'
import { downloadFile } from '@/media'
import { get } from '@/platform/storage'
import { check, installUpdate } from './appUpdate'

vi.mock('@/api/system')
vi.mock('@/platform/storage')
vi.mock('@/media')
vi.mock('@/platform/runtime')

const offer = (versionName: string, apkUrl = '') =>
  vi.mocked(latestVersion).mockResolvedValue({ versionName, apkUrl, updateType: 1 } as AppUpdate)

beforeEach(() => {
  vi.mocked(get).mockResolvedValue(undefined)
  vi.mocked(installPackage).mockClear()
})

test.each([
  ['2.9', undefined, true],
  ['2.10.0', '2.9.0', true],
  ['2.9', '2.9', false],
  ['2.8.8', undefined, false],
  // The user has skipped 2.7 and installed 2.8.8 later.
  ['2.8.8', '2.7', false],
])('offers version %s to a user of 2.8.8 who has skipped %s: %s', async (offered, skipped, isDue) => {
  offer(offered)
  vi.mocked(get).mockReturnValue(skipped)
  expect(await check()).toMatchObject({ needUp: isDue })
})

test('offers no update if the server has none or the request fails', async () => {
  vi.mocked(latestVersion).mockResolvedValue(undefined)
  expect(await check()).toEqual({ needUp: false })
  vi.mocked(latestVersion).mockRejectedValue(new Error('offline'))
  expect(await check()).toEqual({ needUp: false, hasFailed: true })
})

test.each([
  ['https://cdn.example.com/app.apk', true],
  [`${BASE_URL}/app.apk`, true],
  ['http://cdn.example.com/app.apk', false],
  ['file:///app.apk', false],
])('installs a package from %s: %s', async (url, isInstalled) => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(downloadFile).mockResolvedValue('blob:1#app.1')
  offer('3.0', url)
  await check()
  await installUpdate()
  expect(vi.mocked(installPackage).mock.calls).toEqual(isInstalled ? [['blob:1#app.apk']] : [])
})
