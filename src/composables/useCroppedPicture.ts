import { onScopeDispose, shallowReactive } from 'vue'
import { uploadFile } from '@/media'
import { dropFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { cropImage } from './cropImage'
import { showFailure } from './useAction'

interface Wishes {
  width: number
  height?: number
  /** The message after a failed upload. If it isn't set, the reason of the failure is shown. */
  failureText?: string
  /** True if the upload continues after the page was closed. */
  outlivesPage?: boolean
}

/**
 * A cropped picture in a form, such as the picture of a pet. `shown` is the picture on the screen, which may still be uploading. `address`
 * is the URL of the latest uploaded picture, or empty.
 */
export function useCroppedPicture({ failureText, outlivesPage, ...size }: Wishes) {
  const picture = shallowReactive({ address: '', shown: '', isUploading: false, load, pick })
  let stopper = new AbortController()

  function load(address = '') {
    stopper.abort()
    show(address)
    picture.address = address
    picture.isUploading = false
  }

  /** Returns the new URL. Returns undefined if the picture wasn't uploaded or is no longer needed. */
  async function pick(): Promise<string | undefined> {
    const path = await cropImage(size)
    if (!path) return
    if (isGone) {
      dropFile(path)
      return
    }
    stopper.abort()
    const { signal } = (stopper = new AbortController())
    show(path)
    picture.isUploading = true
    try {
      const address = await uploadFile({ file: path, signal })
      if (signal.aborted) return
      picture.isUploading = false
      return (picture.address = address)
    } catch (error) {
      if (signal.aborted) return
      load(picture.address)
      if (failureText) toast(failureText)
      else showFailure(error, '图片上传失败，请重试')
    }
  }

  function show(path: string) {
    dropFile(picture.shown)
    picture.shown = path
  }

  let isGone = false
  function end() {
    isGone = true
    stopper.abort()
    dropFile(picture.shown)
  }
  if (!outlivesPage) onScopeDispose(end)

  return picture
}
