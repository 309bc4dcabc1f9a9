import type { Size } from './pictureSize'

/** A job that reads or converts a video or a recording. Each job has its own worker, which `cancel` stops. */
export interface VideoJob<Result> {
  result: Promise<Result>
  cancel: () => void
}

export interface Shrinking {
  /** The maximum width in pixels. A smaller video isn't enlarged. */
  maxWidth: number
  /** The maximum number of bits per second, without the sound. */
  bitrate: number
  /** A video file with fewer bytes than this isn't converted, unless it has HDR colours, which many screens can't show. */
  keptBelow: number
}

/** Converts a video to H.264 with AAC sound. The result is undefined if no conversion is necessary or the browser can't convert the video. */
export function shrinkVideo(video: Blob, wishes: Shrinking, onProgress: (part: number) => void): VideoJob<Blob | undefined> {
  return startJob({ video, wishes }, onProgress)
}

/** Returns a JPEG that shows the frame of the video at the time `second`. */
export function frameOf(video: Blob, second: number, maxWidth: number): VideoJob<Blob> {
  return startJob({ video, second, maxWidth })
}

/** Converts a recording to AAC, which all phones can play. */
export function convertSound(sound: Blob): VideoJob<Blob> {
  return startJob({ sound })
}

function startJob<Result>(order: object, onProgress?: (part: number) => void): VideoJob<Result> {
  const worker = new Worker(new URL('./videos.worker.ts', import.meta.url), { type: 'module' })
  const result = new Promise<Result>((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<{ part: number } | { file: Result } | { error: string }>) => {
      if ('part' in data) return onProgress?.(data.part)
      worker.terminate()
      if ('error' in data) reject(new Error(data.error))
      else resolve(data.file)
    }
    worker.onerror = () => reject(new Error('The video worker failed'))
  })
  worker.postMessage(order)
  return { result, cancel: () => worker.terminate() }
}

export interface VideoInfo extends Size {
  /** In seconds. */
  duration: number
}

export function measureVideo(path: string): Promise<VideoInfo> {
  return new Promise((resolve, reject) => {
    const video = document.createElement('video')
    video.preload = 'metadata'
    video.onloadedmetadata = () => {
      resolve({ width: video.videoWidth, height: video.videoHeight, duration: video.duration })
      video.removeAttribute('src')
      video.load()
    }
    video.onerror = () => reject(new Error(`The video could not be read: ${path}`))
    video.src = path
  })
}
