import { beforeEach, expect, test, vi } from 'vitest'
import { chooseOne, showModal } from '@/platform/dialogs'
import { pickFiles } from '@/platform/picker'
import { gotoAppPermissionSetting, requestAndroidPermission } from '@/utils/permission'
import { chooseImage, chooseVideo } from './pick'

vi.mock('@/platform/dialogs', () => ({ chooseOne: vi.fn(), showModal: vi.fn() }))
vi.mock('@/platform/picker', () => ({ pickFiles: vi.fn() }))
vi.mock('@/utils/permission', () => ({ requestAndroidPermission: vi.fn(), gotoAppPermissionSetting: vi.fn() }))

beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(requestAndroidPermission).mockResolvedValue(1)
  vi.mocked(pickFiles).mockResolvedValue([new File(['photo'], 'cat.jpg')])
})

test('asks the user to choose camera or album, unless the caller has chosen', async () => {
  vi.mocked(chooseOne).mockResolvedValueOnce(0)
  const picked = await chooseImage({ count: 3 })
  expect(picked).toMatchObject({ tempFiles: [{ path: expect.stringMatching(/#cat\.jpg$/) as string, size: 5 }] })
  expect(requestAndroidPermission).toHaveBeenLastCalledWith('android.permission.CAMERA')
  expect(pickFiles).toHaveBeenLastCalledWith({ kind: 'image', count: 3, camera: 'back' })

  await chooseImage({ sourceType: ['album'] })
  expect(chooseOne).toHaveBeenCalledTimes(1)
  expect(requestAndroidPermission).toHaveBeenLastCalledWith('android.permission.READ_MEDIA_IMAGES')

  vi.mocked(chooseOne).mockResolvedValueOnce(undefined)
  await expect(chooseImage()).rejects.toThrow('已取消')

  vi.mocked(chooseOne).mockResolvedValueOnce(0)
  vi.mocked(pickFiles).mockResolvedValueOnce([])
  await expect(chooseVideo({ camera: 'front' })).rejects.toThrow('已取消')
  expect(pickFiles).toHaveBeenLastCalledWith({ kind: 'video', camera: 'front' })
})

test('without the permission no picture is chosen, and after a permanent refusal the settings are offered', async () => {
  vi.mocked(requestAndroidPermission).mockResolvedValueOnce(0)
  expect(await chooseImage({ sourceType: ['album'] })).toBeUndefined()
  expect(showModal).not.toHaveBeenCalled()

  vi.mocked(requestAndroidPermission).mockResolvedValueOnce(-1)
  vi.mocked(showModal).mockResolvedValueOnce(true)
  expect(await chooseImage({ sourceType: ['album'] })).toBeUndefined()
  expect(showModal).toHaveBeenCalledWith({ title: '提示', content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置' })
  expect(gotoAppPermissionSetting).toHaveBeenCalled()
  expect(pickFiles).not.toHaveBeenCalled()
})
