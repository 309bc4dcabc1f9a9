import { readFile } from './localFiles'

/** Puts a picture or video into the phone's album. A browser puts it where it keeps downloads. */
export async function saveToAlbum(path: string): Promise<void> {
  const address = URL.createObjectURL(await readFile(path))
  const link = document.createElement('a')
  link.href = address
  link.download = decodeURIComponent(path.replace(/\?.*/, '').replace(/.*[/#]/, ''))
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
