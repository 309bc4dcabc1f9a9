import { readFile } from './localFiles'
import { systemInfo } from './system'

/**
 * Puts a picture or video into the phone's album; rejects with Error "已取消" when the user turns back. A browser puts it where it
 * keeps downloads. On an iPhone only the share sheet leads to the album, and an app on the home screen couldn't be left again after
 * a download.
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
