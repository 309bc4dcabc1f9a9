import { expect, test, vi } from 'vitest'
import { layers } from '@/platform/layers'
import { notice } from '@/platform/notices'
import { askPermissions, permissionEvents } from '@/platform/permissions'
import { initPermissionMonitor, obtainPermission, requestAndroidPermission } from './permission'

vi.mock('@/platform/permissions', async (original) => ({ ...(await original<object>()), askPermissions: vi.fn(), isGranted: () => false }))
vi.mock('@/platform/system', async (original) => ({ ...(await original<object>()), sdkLevel: 34 }))

const none = { granted: [], deniedPresent: [], deniedAlways: [] }

test.each([
  [{ ...none, granted: ['a'] }, 1],
  [{ ...none, granted: ['a'], deniedPresent: ['b', 'c'] }, 0],
  [{ granted: ['a'], deniedPresent: ['b'], deniedAlways: ['c'] }, -1],
  [none, 0],
])('the strictest of several answers counts: %j returns %i', async (answers, result) => {
  vi.mocked(askPermissions).mockResolvedValue(answers)
  expect(await requestAndroidPermission('android.permission.READ_MEDIA_IMAGES')).toBe(result)
  expect(vi.mocked(askPermissions).mock.lastCall?.[0]).toHaveLength(3)
})

test('returns the error if the system cannot ask', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(askPermissions).mockRejectedValue(new DOMException('no camera', 'NotFoundError'))
  expect(await requestAndroidPermission('android.permission.CAMERA')).toEqual({ code: 'NotFoundError', message: 'no camera' })
})

test('a refusal shows which permission is missing, a permanent one offers the settings', async () => {
  const permission = 'android.permission.RECORD_AUDIO'
  layers.length = 0
  vi.mocked(askPermissions).mockResolvedValueOnce({ ...none, deniedPresent: [permission] }).mockResolvedValueOnce({ ...none, deniedAlways: [permission] })
  expect(await obtainPermission(permission)).toBe(false)
  expect(notice.text).toBe('没有麦克风权限')
  expect(await obtainPermission(permission)).toBe(false)
  expect(layers.at(-1)?.props).toMatchObject({ content: '麦克风权限已被拒绝，请手动前往设置' })
})

test('the monitor explains every prompt and offers the settings once after refusals', async () => {
  initPermissionMonitor()
  layers.length = 0
  for (const permissions of [['android.permission.CAMERA'], ['other', 'android.permission.RECORD_AUDIO']]) {
    permissionEvents.emit('asking', permissions)
    permissionEvents.emit('asked', permissions)
  }
  const shown = () => layers.map(({ props }) => ('title' in props ? props.title : 'content' in props && props.content))
  await vi.waitFor(() => expect(shown()).toEqual(['拍照/摄像头权限说明', '录音权限说明', '麦克风权限已被拒绝，请手动前往设置']))
})
