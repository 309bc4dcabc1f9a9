import type { MediaItem } from '@/api/records'
import { dropFile } from '@/platform/localFiles'
import { reachesOwnServer } from '@/platform/network'
import { toast } from '@/platform/notices'
import { delay } from '@/utils/delay'
import { isRefusal } from '@/utils/reasonOf'
import { compressImage, formatHEIC, getImageInfo, quickToSend } from './images'
import type { PickedFile, PickedVideo } from './pick'
import { uploadFile, type Upload } from './upload'
import { compressVideo, getVideoThumb, type CancelHandle } from './videos'

/** A picture or video during and after its upload. */
export interface MediaRecord extends MediaItem {
  /** The path of the file on this phone, or the web address of a file that was uploaded earlier. */
  localUrl: string
  /** The address of the picture that the form shows. Empty until this picture has been created. */
  thumb: string
  /** The progress, from 0 to 100. For a video, it includes the compression. */
  percent: number
  /** True when the upload is complete, including the small copy or the cover. */
  finished: boolean
  waitsForNetwork?: boolean
  /** The length of a video, in seconds. */
  duration?: number
}

export function newRecord(localUrl: string, { width = 0, height = 0, duration }: { width?: number; height?: number; duration?: number } = {}): MediaRecord {
  return { localUrl, thumb: '', percent: 0, finished: false, mediaUrl: '', smallUrl: '', width, height, duration }
}

interface PictureOptions {
  /** True if a small copy of the picture is uploaded, too. */
  hasSmallCopy: boolean
  /** True if the picture itself is compressed before the upload. */
  isReduced: boolean
  signal: AbortSignal
}

/** Uploads a chosen picture, and writes the progress into its record. */
export async function storePicture(record: MediaRecord, { size }: PickedFile, { hasSmallCopy, isReduced, signal }: PictureOptions): Promise<void> {
  const src = await (isReduced ? quickToSend : formatHEIC)(record.localUrl)
  if (src !== record.localUrl) dropFile(record.localUrl)
  record.localUrl = src
  const { tempFilePath: thumb, own } = hasSmallCopy ? await compressImage({ src, ...reductionOf(size) }) : { tempFilePath: src, own: await sizeOf(src) }
  Object.assign(record, { thumb, width: own.width, height: own.height })
  record.mediaUrl = await store(record, { file: src, signal, onProgressUpdate: ({ progress }) => (record.percent = progress) })
  if (hasSmallCopy) record.smallUrl = await storeSmall(record, signal)
  record.finished = true
}

/** Uploads a chosen video and its cover, and writes the progress into its record. */
export async function storeVideo(record: MediaRecord, { duration, size }: PickedVideo, signal: AbortSignal): Promise<void> {
  const untilStopped = ({ forgo }: CancelHandle) => signal.addEventListener('abort', forgo)
  const percentFrom = (start: number, share: number) => (state: { progress: number }) => (record.percent = Math.round(start + share * state.progress))
  record.thumb = await getVideoThumb({ path: record.localUrl }, untilStopped)
  record.percent = 10
  const file = await compressVideo({ src: record.localUrl, duration, size, onProgressUpdate: percentFrom(10, 0.4) }, untilStopped)
  try {
    record.mediaUrl = await store(record, { file, signal, onProgressUpdate: percentFrom(50, 0.5) })
  } finally {
    if (file !== record.localUrl) dropFile(file)
  }
  record.smallUrl = await storeSmall(record, signal)
  record.finished = true
}

/** Returns the width and height of a picture. If the picture can't be read, returns 0 for both, so that it is still uploaded. */
function sizeOf(src: string) {
  return getImageInfo({ src }).catch(() => ({ width: 0, height: 0 }))
}

/** Returns how much to compress a picture for its small copy. The larger the file is (in bytes), the more it is compressed. */
function reductionOf(size: number) {
  if (size > 1_048_576) return { quality: 70, width: '40%', height: '40%' }
  return size > 512_000 ? { quality: 80, width: '50%', height: '50%' } : { quality: 80, width: '60%', height: '60%' }
}

/** Uploads a picture's small copy or a video's cover to the folder `small/`, under the name of the large file. */
function storeSmall(record: MediaRecord, signal: AbortSignal): Promise<string> {
  return store(record, { file: record.thumb, pre: 'small/', key: record.mediaUrl.replace(/.*\//, '').replace(/\.[^.]*$/, ''), signal })
}

/** An upload fails after this many errors in a row, or at once if the server refuses it. Errors don't count while the server can't be reached. */
const mostFailures = 3

/** Uploads a file. If the connection is lost, waits until the server can be reached, and starts the upload again. */
async function store(record: MediaRecord, upload: Upload & { signal: AbortSignal }): Promise<string> {
  for (let failures = 0; ; ) {
    try {
      return await uploadFile(upload)
    } catch (error) {
      const isReached = await reachesOwnServer()
      failures = isReached ? failures + 1 : 0
      if (upload.signal.aborted || isRefusal(error) || failures === mostFailures) throw error
      if (isReached) await delay(1000)
      else await untilReached(record, upload.signal)
    }
  }
}

/** Shown when the connection is lost, and when the user tries to send the form while an upload waits for the network. */
export const cutOffText = '网络连接断开，恢复后继续上传'

async function untilReached(record: MediaRecord, signal: AbortSignal): Promise<void> {
  record.waitsForNetwork = true
  if (!record.mediaUrl) record.percent = 0
  toast(cutOffText)
  while (!signal.aborted && !(await reachesOwnServer())) await delay(1000)
  record.waitsForNetwork = false
}
