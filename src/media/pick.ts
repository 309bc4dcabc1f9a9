import { chooseOne, showModal } from '@/platform/dialogs'
import { dropFile, keepFile, readFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { pickFiles } from '@/platform/picker'
import { systemInfo } from '@/platform/system'
import { measureVideo, type VideoInfo } from '@/platform/videos'
import { gotoAppPermissionSetting, requestAndroidPermission } from '@/utils/permission'
import { quickToSend } from './images'

export interface PickedFile {
  path: string
  /** In bytes. */
  size: number
}

interface PickedImages {
  tempFilePaths: string[]
  tempFiles: PickedFile[]
}

export interface PickedVideo extends VideoInfo {
  tempFilePath: string
  tempFile: PickedFile
  /** In bytes. */
  size: number
}

type Source = 'camera' | 'album'

interface ImageWishes {
  count?: number
  /** `['compressed']` compresses the pictures, except GIFs. Other values have no effect. */
  sizeType?: ('original' | 'compressed')[]
  sourceType?: Source[]
}

/** Lets the user choose pictures. Returns undefined if the user refuses the permission, and rejects if the user cancels. */
export async function chooseImage({ count = 9, sizeType, sourceType }: ImageWishes = {}): Promise<PickedImages | undefined> {
  const source = await sourceOf(sourceType)
  if (systemInfo.platform !== 'ios' && !(await isAllowed(source))) return
  const files = await pickFiles({ kind: 'image', count, camera: source === 'camera' ? 'back' : undefined })
  const isReduced = onlyOne(sizeType) === 'compressed'
  const tempFiles = isReduced ? await Promise.all(files.map(reduce)) : files.map((file) => ({ path: keepFile(file), size: file.size }))
  return { tempFilePaths: tempFiles.map(({ path }) => path), tempFiles }
}

async function reduce(file: File): Promise<PickedFile> {
  const src = keepFile(file)
  const path = await quickToSend(src)
  if (path !== src) dropFile(src)
  return { path, size: (await readFile(path)).size }
}

/**
 * Asks the user to choose camera or album, unless the caller wants one of them. The file chooser of an iPhone offers both by itself. In Chrome
 * on Android 14, it would only open the album.
 */
async function sourceOf(wished?: Source[]): Promise<Source | undefined> {
  const only = onlyOne(wished)
  if (only || systemInfo.platform === 'ios') return only
  const choice = await chooseOne(['拍摄', '从相册选择'])
  if (choice === undefined) throw new Error('已取消')
  return choice === 0 ? 'camera' : 'album'
}

async function isAllowed(source?: Source): Promise<boolean> {
  const answer = await requestAndroidPermission(source === 'camera' ? 'android.permission.CAMERA' : 'android.permission.READ_MEDIA_IMAGES')
  if (answer === -1) await offerSettings()
  return answer !== 0 && answer !== -1
}

async function offerSettings(): Promise<void> {
  const wants = await showModal({ title: '提示', content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置' })
  if (wants) await gotoAppPermissionSetting()
}

interface VideoWishes {
  sourceType?: Source[]
  camera?: 'front' | 'back'
}

/** Lets the user choose a video. Rejects if the user cancels. If the video can't be played, shows a message and also rejects. */
export async function chooseVideo({ sourceType, camera = 'back' }: VideoWishes = {}): Promise<PickedVideo> {
  const source = await sourceOf(sourceType)
  const [file] = await pickFiles({ kind: 'video', camera: source === 'camera' ? camera : undefined })
  if (!file) throw new Error('已取消')
  const path = keepFile(file)
  try {
    return { tempFilePath: path, tempFile: { path, size: file.size }, size: file.size, ...(await measureVideo(path)) }
  } catch (error) {
    toast('这个视频无法播放，请换一个')
    throw new Error('已取消', { cause: error })
  }
}

function onlyOne<Value>(values: Value[] = []): Value | undefined {
  return values.length === 1 ? values[0] : undefined
}
