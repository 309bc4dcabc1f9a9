import type { Size } from './pictureSize'

/** Shrinks videos, cuts pictures out of them and converts recordings, each in a worker of its own, so that a job can end at any moment. */
export interface VideoJob<Result> {
  result: Promise<Result>
  cancel: () => void
}

export interface Shrinking {
  /** In pixels; a narrower video keeps its size. */
  maxWidth: number
  /** Bits a second; a video that has fewer doesn't get more. */
  bitrate: number
  /** A smaller file, in bytes, stays as it is, unless its colours are beyond what most screens show. */
  keptBelow: number
}

/** Makes an H.264 video with AAC sound. Gives nothing when the file is fine as it is or can't be made smaller here. */
export function shrinkVideo(video: Blob, wishes: Shrinking, onProgress: (part: number) => void): VideoJob<Blob | undefined> {
  return startJob({ video, wishes }, onProgress)
}

/** A JPEG of what the video shows at that second. */
export function frameOf(video: Blob, second: number, maxWidth: number): VideoJob<Blob> {
  return startJob({ video, second, maxWidth })
}

/** A recording as AAC, which is what every phone can play. */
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
    worker.onerror = () => reject(new Error('Videos can not be worked on'))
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
    video.onerror = () => reject(new Error(`No video can be read from ${path}`))
    video.src = path
  })
}
