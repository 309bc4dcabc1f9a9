import type { TransferProgress } from './http'

interface CloudSpace {
  provider: string
  spaceId: string
  clientSecret: string
}

type Store = (space: CloudSpace, path: string, file: Blob, onProgress: (progress: TransferProgress) => void) => Promise<string>

/**
 * Uploads a file to the storage of a cloud-function provider and returns the file's id, which is also its address. This needs the
 * provider's client, which only native apps have. In a browser every upload fails.
 */
export const storeInCloudSpace: Store = () => Promise.reject(new Error('文件上传失败'))
