import { keepFile, readFile } from '@/platform/localFiles'
import { measurePicture, redraw } from '@/platform/pictures'
import type { Size, SizeWish } from '@/platform/pictureSize'

export async function getImageInfo({ src }: { src: string }): Promise<Size & { path: string }> {
  return { path: src, ...(await measurePicture(src).catch(unreadable)) }
}

interface Compression extends SizeWish {
  src: string
  /** From 0 to 100. */
  quality?: number
}

/**
 * Compresses a picture. A GIF isn't changed, because it would lose its animation. In the result, `own` is the size of the original picture
 * in pixels.
 */
export async function compressImage({ src, quality = 80, ...size }: Compression): Promise<{ tempFilePath: string; own: Size }> {
  const file = await readFile(src).catch(unreadable)
  if (file.type === 'image/gif') return { tempFilePath: src, own: await getImageInfo({ src }) }
  const type = ['image/png', 'image/webp'].includes(file.type) ? 'image/webp' : 'image/jpeg'
  const { picture, own } = await redraw(file, { ...size, quality: quality / 100, type }).catch(unreadable)
  return { tempFilePath: keepFile(picture), own }
}

export async function quickToSend(src: string): Promise<string> {
  return (await compressImage({ src, longestSide: 1920 })).tempFilePath
}

/** The maximum width and height of a converted photo, in pixels: older iPhones can't draw pictures with more than 4096 × 4096 pixels. */
const longestDrawn = 4096

/** Converts a HEIC photo to a JPEG, because many browsers can't show HEIC. Returns the path of any other file unchanged. */
export async function formatHEIC(path: string): Promise<string> {
  if (!/\.hei[cf]$/i.test(path)) return path
  const { picture } = await redraw(await readFile(path), { longestSide: longestDrawn, quality: 0.92 }).catch(unreadable)
  return keepFile(picture)
}

function unreadable(cause: unknown): never {
  throw new Error('图片无法读取，请换一张', { cause })
}
