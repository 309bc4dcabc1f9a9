import { showModal } from './dialogs'
import { toast } from './notices'

/** Options for the phone's file chooser. */
export interface Picking {
  kind: 'image' | 'video'
  /** The maximum number of files. */
  count?: number
  /** Opens the front or back camera instead of the album. */
  camera?: 'front' | 'back'
}

/** Lets the user choose files. Rejects if they choose none. */
export async function pickFiles({ kind, count = 1, camera }: Picking): Promise<File[]> {
  // Browsers open the chooser only within seconds after a tap. Answering a permission prompt can take longer; a dialog then asks for
  // another tap.
  const isReady = navigator.userActivation.isActive || (await showModal({ content: camera ? '现在可以拍摄了' : '现在可以选择了', confirmText: camera ? '打开相机' : '打开相册' }))
  if (!isReady) throw new Error('已取消')
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*`
  input.multiple = count > 1
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  // Without this, the chosen photo can get lost in Safari: it deletes inputs outside the page when it frees memory.
  input.hidden = true
  document.body.append(input)
  const picked = new Promise<File[]>((resolve, reject) => {
    input.onchange = () => {
      const files = [...(input.files ?? [])]
      if (files.length > count) toast(`最多选择${count}张图片`)
      resolve(files.slice(0, count))
    }
    input.oncancel = () => reject(new Error('已取消'))
    // Safari ignores `click()`, without an error, if the last tap was more than a second ago.
    input.showPicker()
  })
  return picked.finally(() => input.remove())
}
