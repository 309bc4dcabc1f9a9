import type { Redrawing, Redrawn } from './pictures'
import { wishedSize } from './pictureSize'

interface Job {
  id: number
  picture: Blob
  wishes: Redrawing
}

let last = Promise.resolve()

addEventListener('message', ({ data }: MessageEvent<Job>) => {
  last = last
    .then(() => redraw(data))
    .then(
      (result) => postMessage({ id: data.id, result }),
      (error: unknown) => postMessage({ id: data.id, error: String(error) }),
    )
})

async function redraw({ picture, wishes }: Job): Promise<Redrawn> {
  const { quality, type = 'image/jpeg' } = wishes
  const drawn = await decode(picture)
  const own = { width: drawn.width, height: drawn.height }
  const { left, top, width, height } = wishes.cut ?? { left: 0, top: 0, ...own }
  const size = wishedSize({ width, height }, wishes)
  const canvas = new OffscreenCanvas(size.width, size.height)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('The canvas has no 2D context')
  if (type === 'image/jpeg') {
    context.fillStyle = '#fff'
    context.fillRect(0, 0, size.width, size.height)
  }
  context.imageSmoothingQuality = 'high'
  context.drawImage(drawn, left, top, width, height, 0, 0, size.width, size.height)
  drawn.close()
  const file = await canvas.convertToBlob({ type, quality })
  // Safari can't create a WebP, so it creates a PNG, which is much larger. Only transparent pictures need a PNG, so all others become JPEGs.
  const isOpaque = file.type !== type && context.getImageData(0, 0, size.width, size.height).data.every((value, place) => place % 4 < 3 || value === 255)
  return { picture: isOpaque ? await canvas.convertToBlob({ quality, type: 'image/jpeg' }) : file, own }
}

/** Decodes a picture. Some browsers can read HEIC files; for all others, a decoder is loaded. */
async function decode(picture: Blob): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(picture)
  } catch (error) {
    if (!/^ftyp(hei|hev|mif|msf)/.test(await picture.slice(4, 12).text())) throw error
    const { heicTo } = await import('heic-to/next')
    return heicTo({ blob: picture, type: 'bitmap' })
  }
}
