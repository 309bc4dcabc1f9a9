import { readFile } from './localFiles'
import { systemInfo } from './system'

/**
 * Saves a file, such as a picture, on the phone. Most browsers put the file into the download folder. On iPhones, the share sheet opens,
 * because only this sheet can save the file to the album. Rejects with Error "已取消" if the user closes the share sheet.
 */
export async function saveToAlbum(path: string): Promise<void> {
  const content = await readFile(path)
  const name = decodeURIComponent(path.replace(/\?.*/, '').replace(/.*[/#]/, ''))
  const files = [new File([content], name, { type: content.type })]
  if (systemInfo.platform === 'ios' && navigator.canShare?.({ files })) {
    return navigator.share({ files }).catch((error: Error) => {
      throw error.name === 'AbortError' ? new Error('已取消') : error
    })
  }
  const address = URL.createObjectURL(content)
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
