import type { Size, SizeWish } from './pictureSize'

/**
 * Measures and redraws pictures. Redrawing happens in a worker, one picture at a time: a photo of 12 megapixels takes
 * 48 MB while it is drawn. The worker ends when it has nothing to do, which frees them.
 */
export interface Redrawing extends SizeWish {
  /** The part to keep, in pixels of the picture; all of it by default. */
  cut?: Size & { left: number; top: number }
  /** 0 to 1. */
  quality: number
  type?: 'image/jpeg' | 'image/webp'
}

export interface Redrawn {
  picture: Blob
  /** The size that the picture had. */
  own: Size
}

interface Waiting {
  resolve: (result: Redrawn) => void
  reject: (error: Error) => void
}

let worker: Worker | undefined
let lastId = 0
const waiting = new Map<number, Waiting>()

/** Upright, whatever way the phone was held. A JPEG, unless another type is asked for. */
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
    for (const job of waiting.values()) job.reject(new Error('Pictures can not be redrawn'))
    waiting.clear()
    stopWorker()
  }
  return started
}

function stopWorker(): void {
  worker?.terminate()
  worker = undefined
}

/** Reads the size of a picture, which may lie on the web, without drawing it. */
export function measurePicture(path: string): Promise<Size> {
  return new Promise((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = () => reject(new Error(`No picture can be read from ${path}`))
    picture.src = path
  })
}
