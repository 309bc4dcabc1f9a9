import type { TransferProgress } from './http'

interface CloudSpace {
  provider: string
  spaceId: string
  clientSecret: string
}

type Store = (space: CloudSpace, path: string, file: Blob, onProgress: (progress: TransferProgress) => void) => Promise<string>

/**
 * The phone's client of a cloud-function storage space: stores a file under a path and gives its id, which serves as
 * its address. Browsers have no such client, so every upload is refused here.
 */
export const storeInCloudSpace: Store = () => Promise.reject(new Error('文件上传失败'))
