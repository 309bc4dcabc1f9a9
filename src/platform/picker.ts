import { showModal } from './dialogs'
import { toast } from './notices'

/** The phone's own choosers for pictures and videos. */
export interface Picking {
  kind: 'image' | 'video'
  /** How many files may be taken at once. */
  count?: number
  /** Opens the camera in place of the album, on the front or the back. */
  camera?: 'front' | 'back'
}

/** Rejects when the user picks nothing. */
export async function pickFiles({ kind, count = 1, camera }: Picking): Promise<File[]> {
  // Browsers open a chooser only within seconds of a tap, and whoever thinks about the system's question takes longer.
  const isReady = navigator.userActivation.isActive || (await showModal({ content: camera ? '现在可以拍摄了' : '现在可以选择了', confirmText: camera ? '打开相机' : '打开相册' }))
  if (!isReady) throw new Error('已取消')
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*`
  input.multiple = count > 1
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  // Safari forgets an input that stands nowhere when it frees memory, and what the user picks meanwhile with it.
  input.hidden = true
  document.body.append(input)
  const picked = new Promise<File[]>((resolve, reject) => {
    input.onchange = () => {
      const files = [...(input.files ?? [])]
      if (files.length > count) toast(`最多选择${count}张图片`)
      resolve(files.slice(0, count))
    }
    input.oncancel = () => reject(new Error('已取消'))
    // A click would open nothing in Safari a second after the tap, and nobody would hear of it.
    input.showPicker()
  })
  return picked.finally(() => input.remove())
}
