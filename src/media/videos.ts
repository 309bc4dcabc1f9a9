import { keepFile, readFile } from '@/platform/localFiles'
import { convertSound, frameOf, measureVideo, shrinkVideo, type VideoInfo, type VideoJob } from '@/platform/videos'

const MiB = 1024 * 1024
const maxWidth = 720

export interface CancelHandle {
  /** Stops the work on the video. The promise for its result then rejects with the message "已取消". */
  forgo: () => void
}

/** Returns information about a video. `size` is the size of the file in kilobytes. */
export async function getVideoInfo({ src }: { src: string }): Promise<VideoInfo & { size: number }> {
  return { ...(await measureVideo(src)), size: (await readFile(src)).size / 1024 }
}

interface VideoCompression {
  src: string
  /** In bytes. */
  size: number
  /** In seconds. */
  duration: number
  /** `progress` is in percent. `second` is how much of the video is done, and `total` is the length of the video, both in seconds. */
  onProgressUpdate?: (state: { progress: number; second: number; total: number }) => void
}

/** Returns the path of a smaller video that all phones can play. If no conversion is necessary or possible, returns `src`. */
export async function compressVideo({ src, size, duration, onProgressUpdate }: VideoCompression, onStart?: (handle: CancelHandle) => void): Promise<string> {
  const report = (part: number) => onProgressUpdate?.({ progress: part * 100, second: part * duration, total: duration })
  const wishes = { maxWidth, bitrate: size < 5 * MiB ? 4_000_000 : 2_500_000, keptBelow: 3 * MiB }
  const smaller = await untilForgone(shrinkVideo(await readFile(src), wishes, report), '视频压缩失败', onStart)
  if (!smaller) return src
  report(1)
  return keepFile(smaller)
}

/** Returns the path of a JPEG that shows the video at `msec` milliseconds. */
export async function getVideoThumb({ path, msec = 120 }: { path: string; msec?: number }, onStart?: (handle: CancelHandle) => void): Promise<string> {
  return keepFile(await untilForgone(frameOf(await readFile(path), msec / 1000, maxWidth), '视频缩略图生成失败', onStart))
}

/** Returns the path of the recording in a format that all phones can play. */
export async function plainSound(path: string): Promise<string> {
  const sound = await readFile(path)
  return sound.type.startsWith('audio/mp4') ? path : keepFile(await convertSound(sound).result)
}

function untilForgone<Result>(job: VideoJob<Result>, failure: string, onStart?: (handle: CancelHandle) => void): Promise<Result> {
  return new Promise((resolve, reject) => {
    job.result.then(resolve, (cause: unknown) => reject(new Error(failure, { cause })))
    onStart?.({
      forgo() {
        job.cancel()
        reject(new Error('已取消'))
      },
    })
  })
}
