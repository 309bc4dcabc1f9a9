import { saveToAlbum } from '@/platform/album'
import { download, type TransferProgress } from '@/platform/http'
import { keepFile } from '@/platform/localFiles'

interface Download {
  url: string
  /** `abort` stops the download. */
  onProgressUpdate?: (progress: TransferProgress, abort: () => void) => void
}

/** Downloads a file and returns the path of the local copy. */
export async function downloadFile({ url, onProgressUpdate }: Download): Promise<string> {
  if (!url) throw new Error('请求地址不能为空')
  const { file, statusCode } = await download(url, onProgressUpdate)
  // eslint-disable-next-line @typescript-eslint/only-throw-error -- this error is a plain text on purpose
  if (statusCode !== 200) throw '下载失败'
  return keepFile(file, url.replace(/[?#].*/, '').replace(/.*\//, ''))
}

export const saveImage = ({ filePath }: { filePath: string }) => saveToAlbum(filePath)
export const saveVideo = saveImage
