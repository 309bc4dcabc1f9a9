import type { TransferProgress } from './http'

interface CloudSpace {
  provider: string
  spaceId: string
  clientSecret: string
}

type Store = (space: CloudSpace, path: string, file: Blob, onProgress: (progress: TransferProgress) => void) => Promise<string>

/**
 * Uploads a file to the storage of a cloud-function provider and returns the file's address. Only native apps can do this, so in a browser
 * this function always rejects.
 */
export const storeInCloudSpace: Store = () => Promise.reject(new Error('文件上传失败'))
