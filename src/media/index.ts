import { downloadFile, saveImage } from './download'
import { compressImage, getImageInfo } from './images'
import { chooseImage, chooseVideo } from './pick'
import { previewImage } from './preview'
import { compress } from './smallCopy'
import { uploadFile } from './upload'
import { compressVideo, getVideoThumb } from './videos'

/** This file collects the functions that choose, compress, upload, download and show pictures and videos. */

export * from './download'
export * from './images'
export * from './mediaType'
export * from './pick'
export * from './postPolicy'
export * from './preview'
export * from './scan'
export * from './smallCopy'
export * from './storeMedia'
export * from './upload'
export * from './videos'
export { base64ToPath } from '@/platform/localFiles'

export default {
  chooseImage,
  chooseVideo,
  compressVideo,
  getImageInfo,
  compressImage,
  saveImage,
  uploadFile,
  compress,
  previewImage,
  downloadFile,
  getVideoThumb,
}
