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

/** Lets the user choose files. Rejects if the user cancels. */
export async function pickFiles({ kind, count = 1, camera }: Picking): Promise<File[]> {
  // Browsers open the file chooser only within seconds after a tap. So if the user takes longer to answer a permission prompt, a dialog asks
  // for another tap.
  const isReady = navigator.userActivation.isActive || (await showModal({ content: camera ? '现在可以拍摄了' : '现在可以选择了', confirmText: camera ? '打开相机' : '打开相册' }))
  if (!isReady) throw new Error('已取消')
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = `${kind}/*`
  input.multiple = count > 1
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  // Adds the input to the page. Otherwise Safari could delete the input when it frees memory, and the chosen photo would be lost.
  input.hidden = true
  document.body.append(input)
  const picked = new Promise<File[]>((resolve, reject) => {
    input.onchange = () => {
      const files = [...(input.files ?? [])]
      if (files.length > count) toast(`最多选择${count}张图片`)
      resolve(files.slice(0, count))
    }
    input.oncancel = () => reject(new Error('已取消'))
    // Not `click()`: if the last tap was more than a second ago, Safari ignores `click()` without an error, but `showPicker` throws one.
    input.showPicker()
  })
  return picked.finally(() => input.remove())
}
