import type { Size, SizeWish } from './pictureSize'

/** How `redraw` crops, scales and converts a picture. */
export interface Redrawing extends SizeWish {
  /** The part of the picture to keep, in pixels of the original. By default, the whole picture. */
  cut?: Size & { left: number; top: number }
  /** From 0 to 1. */
  quality: number
  type?: 'image/jpeg' | 'image/webp'
}

export interface Redrawn {
  picture: Blob
  /** The size of the original picture. */
  own: Size
}

interface Waiting {
  resolve: (result: Redrawn) => void
  reject: (error: Error) => void
}

/**
 * The worker that redraws the pictures, one at a time, because a photo can take 48 MB of memory. After the last picture, the worker is
 * stopped to free the memory.
 */
let worker: Worker | undefined
let lastId = 0
const waiting = new Map<number, Waiting>()

/** Redraws a picture upright, however the phone was held. The result is a JPEG, unless another type is requested. */
export function redraw(picture: Blob, wishes: Redrawing): Promise<Redrawn> {
  worker ??= startWorker()
  const id = (lastId += 1)
  worker.postMessage({ id, picture, wishes })
  return new Promise((resolve, reject) => waiting.set(id, { resolve, reject }))
}

function startWorker(): Worker {
  const started = new Worker(new URL('./pictures.worker.ts', import.meta.url), { type: 'module' })
  started.onmessage = ({ data }: MessageEvent<{ id: number; result?: Redrawn; error?: string }>) => {
    const job = waiting.get(data.id)
    waiting.delete(data.id)
    if (data.result) job?.resolve(data.result)
    else job?.reject(new Error(data.error))
    if (!waiting.size) stopWorker()
  }
  started.onerror = () => {
    for (const job of waiting.values()) job.reject(new Error('The picture worker failed'))
    waiting.clear()
    stopWorker()
  }
  return started
}

function stopWorker(): void {
  worker?.terminate()
  worker = undefined
}

/** Returns the width and height of a picture. `path` can also be a web address. */
export function measurePicture(path: string): Promise<Size> {
  return new Promise((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = () => reject(new Error(`The picture could not be read: ${path}`))
    picture.src = path
  })
}
