import { onScopeDispose, shallowReactive } from 'vue'
import { uploadFile } from '@/media'
import { dropFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { cropImage } from './cropImage'
import { showFailure } from './useAction'

interface Wishes {
  width: number
  height?: number
  /** Said when an upload fails, in place of the reason. */
  failureText?: string
  /** What was picked is stored also when the page is closed before. */
  outlivesPage?: boolean
}

/**
 * The one picture of a person, a pet or a group: cut to size, shown at once and uploaded meanwhile. `address` is that of
 * the stored picture and all that is ever saved. The latest pick wins; where its upload fails, the picture before it
 * comes back.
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

  /** Gives the new address, or nothing where it has none: the user turned back or picked again, or the upload failed. */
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
