import { showModal } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'
import { toast } from '@/platform/notices'
import { askPermissions, isGranted, permissionEvents } from '@/platform/permissions'
import PermissionTip from '@/platform/PermissionTip.vue'
import { sdkLevel, systemInfo } from '@/platform/system'

const photos = {
  name: '存储权限',
  title: '存储空间/照片权限说明',
  content:
    '当使用app时，会在发布动态、喵汪微表情、投诉建议时访问相册用于选择本地照片，不授权相册（媒体与文件）读取权限，则无法使用以上功能，但不影响APP其他功能使用。',
}

/** The texts that explain why the app needs each permission. They are shown together with the system's permission prompt. */
export const tipMap = {
  'android.permission.READ_MEDIA_IMAGES': photos,
  'android.permission.WRITE_EXTERNAL_STORAGE': photos,
  'android.permission.RECORD_AUDIO': {
    name: '麦克风权限',
    title: '录音权限说明',
    content:
      '当使用app时，会在dodi、发送私信、音频通话时访问录音（麦克风）权限，不授权录音权限，则无法录制宠物叫声、无法进行语音通话等功能，但不影响APP其他功能使用。',
  },
  'android.permission.CAMERA': {
    name: '摄像头权限',
    title: '拍照/摄像头权限说明',
    content:
      '当您使用app时，会在发布动态、扫一扫、注册认证、实名认证、投诉建议、视频通话时访问相机（摄像头）权限，不授权相机权限，则无法使用以上这些功能，但不影响APP其他功能使用。',
  },
  'android.permission.ACCESS_COARSE_LOCATION': {
    name: '定位权限',
    title: '定位权限说明',
    content:
      '当使用app时，会在发布动态、新增地址时访问位置信息，用于确定您的当前位置增强使用体验，不授权位置读取权限，则无法使用以上功能，但不影响APP其他功能使用。',
  },
}

export type Permission = keyof typeof tipMap

/** 1 allowed, 0 refused this time, -1 refused permanently; an object if the system couldn't ask. */
type PermissionResult = 1 | 0 | -1 | { code: string; message: string }

export async function requestAndroidPermission(permission: Permission): Promise<PermissionResult> {
  const asked = askPermissions(systemNames(permission))
  void openLayer(PermissionTip, { ...tipMap[permission], until: asked })
  try {
    const { granted, deniedPresent, deniedAlways } = await asked
    if (deniedAlways.length) return -1
    return deniedPresent.length || !granted.length ? 0 : 1
  } catch (error) {
    console.error('申请权限错误：', error)
    const { name, message } = error instanceof Error ? error : new Error(String(error))
    return { code: name, message }
  }
}

/** Returns the system's names for a permission. Since Android 13, there are several permissions for reading pictures and videos. */
function systemNames(permission: Permission): string[] {
  if (permission !== 'android.permission.READ_MEDIA_IMAGES') return [permission]
  if (sdkLevel < 33) return ['android.permission.READ_EXTERNAL_STORAGE']
  return ['IMAGES', 'VIDEO', 'VISUAL_USER_SELECTED'].map((part) => `android.permission.READ_MEDIA_${part}`)
}

export async function gotoAppPermissionSetting(): Promise<void> {
  const { openSettings } = await import('@/platform/settingsScreens')
  await openSettings('app')
}

const isKnown = (permission: string): permission is Permission => permission in tipMap

/** Makes the app explain permission prompts with the texts in `tipMap`, and offer to open the settings after a refusal. Does nothing on iOS. */
export function initPermissionMonitor(): void {
  if (systemInfo.platform === 'ios') return
  let timer = 0
  let answered = () => {}
  permissionEvents.on('asking', (permissions) => {
    const permission = permissions.find(isKnown)
    const until = new Promise<void>((resolve) => (answered = resolve))
    if (permission) void openLayer(PermissionTip, { ...tipMap[permission], until })
  })
  permissionEvents.on('asked', (permissions) => {
    answered()
    clearTimeout(timer)
    const refused = permissions.filter(isKnown).find((permission) => !isGranted(permission))
    if (refused) timer = window.setTimeout(() => void offerSettings(tipMap[refused].name), 200)
  })
}

async function offerSettings(name: string): Promise<void> {
  const isIos = systemInfo.platform === 'ios'
  const question = isIos ? { content: `请打开${name}`, confirmText: '去开启', cancelText: '拒绝' } : { content: `${name}已被拒绝，请手动前往设置`, confirmText: '立即设置' }
  if (await showModal(question)) void gotoAppPermissionSetting()
}

/** Asks for a permission and returns whether the user allows it. If not, shows a message, or offers to open the settings. */
export async function obtainPermission(permission: Permission): Promise<boolean> {
  const answer = await requestAndroidPermission(permission)
  const { name } = tipMap[permission]
  if (typeof answer === 'object') toast(`${name.replace('权限', '')}无法使用`)
  else if (answer === -1) void offerSettings(name)
  else if (answer === 0) toast(`没有${name}`)
  return answer === 1
}

export const askForMicrophone = () => obtainPermission('android.permission.RECORD_AUDIO')

/** Like `isGranted`, but `permission` is "RECORD" for the microphone, else the Android name without "android.permission.". */
export function judgeAndroidPermission(permission: string): boolean {
  return isGranted(`android.permission.${permission === 'RECORD' ? 'RECORD_AUDIO' : permission}`)
}

/** Like `isGranted`, but `permission` is "record" (for the microphone), "camera" or "location". */
export function judgeIosPermission(permission: string): boolean {
  const names: Record<string, string> = { record: 'RECORD_AUDIO', camera: 'CAMERA', location: 'ACCESS_COARSE_LOCATION' }
  return judgeAndroidPermission(names[permission] ?? permission)
}

/** Returns whether the browser supports locations. They can still be forbidden, or switched off on the phone. */
export function checkSystemEnableLocation(): boolean {
  return 'geolocation' in navigator
}

export async function offerLocationSettings(): Promise<void> {
  const isIos = systemInfo.platform === 'ios'
  const lacksPermission = !isIos && checkSystemEnableLocation()
  const content = lacksPermission ? '请授予位置权限' : '请打开定位服务功能'
  const hasConfirmed = await showModal({ title: '提示', content, hasCancel: false })
  const { openSettings } = await import('@/platform/settingsScreens')
  if (hasConfirmed) await openSettings(lacksPermission || isIos ? 'app' : 'location')
}

export default { judgeIosPermission, judgeAndroidPermission, requestAndroidPermission, checkSystemEnableLocation, gotoAppPermissionSetting }
