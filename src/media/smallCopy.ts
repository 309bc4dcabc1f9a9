import { ajax } from '@/api/mainAjax'
import { uploadFile } from './upload'

const coverQuery = '?x-oss-process=video/snapshot,t_1600,f_jpg,w_0,h_0,m_fast,ar_auto'

/**
 * Returns the address of a picture's small copy (`type` 1) or a video's cover (`type` 2). If the storage can't create this file by itself,
 * asks the server to create it. If the storage has no such file, returns `address`.
 */
export function compress(address = '', type: 1 | 2 = 1): string {
  if (!address) return ''
  if (uploadFile.canal === '4') return type === 2 ? address + coverQuery : address
  if (!['1', '2'].includes(uploadFile.canal)) return address
  // An error is ignored, because the address doesn't depend on the response.
  ajax({ url: '/dynamicMedia/pushMedia', data: { mediaUrl: address, type } }).catch(() => {})
  // The small copy of "…/cat.png" is "…/small/cat.png", and the cover of "…/cat.mp4" is "…/small/cat.jpg".
  const small = address.replace(/\/(?=[^/]*$)/, '/small/')
  return type === 2 ? small.replace(/\.[^.]*$/, '.jpg') : small
}
