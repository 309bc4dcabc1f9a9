import { toast } from './notices'

/** The phone's own choosers for pictures and videos. */
export interface Picking {
  kind: 'image' | 'video'
  /** How many files may be taken at once. */
  count?: number
  /** Opens the camera in place of the album, on the front or the back. */
  camera?: 'front' | 'back'
}

/** Rejects when the user picks nothing, and when no tap has led here: the browser then opens nothing and says nothing. */
export function pickFiles({ kind, count = 1, camera }: Picking): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*`
  input.multiple = count > 1
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  return new Promise((resolve, reject) => {
    if (!navigator.userActivation.isActive) return reject(new Error('已取消'))
    input.onchange = () => {
      const files = [...(input.files ?? [])]
      if (files.length > count) toast(`最多选择${count}张图片`)
      resolve(files.slice(0, count))
    }
    input.oncancel = () => reject(new Error('已取消'))
    input.click()
  })
}
