import { dropFile } from '@/platform/localFiles'
import { openPage } from '@/platform/pageStack'
import { chooseImage } from '@/media'

/**
 * Lets the user pick a picture and crop it to the given size in pixels. Without a height, the result is square. Returns the path of the
 * JPEG file, or undefined if the user cancels or the picture can't be read.
 */
export async function cropImage({ width, height = width }: { width: number; height?: number }): Promise<string | undefined> {
  const picked = await chooseImage({ count: 1, sourceType: ['album'] }).catch(() => undefined)
  const [path] = picked?.tempFilePaths ?? []
  if (!path) return
  const cropper = openPage('pages/cropper/cropper', { path, width: String(width), height: String(height) })
  const result = await new Promise<string | undefined>((resolve) => cropper?.on('cropped', resolve))
  dropFile(path)
  return result
}
