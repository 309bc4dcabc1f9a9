import { v1 as timeId } from 'uuid'
import { ajax } from '@/api/mainAjax'
import { BASE_URL, cloudSpaceConfig, storageKey } from '@/config'
import { storeInCloudSpace } from '@/platform/cloudSpace'
import * as http from '@/platform/http'
import { openFile } from '@/platform/localFiles'
import { get } from '@/platform/storage'
import { defaultAfter } from '@/utils/ajax'
import { createQueue } from '@/utils/queue'
import { formatHEIC } from './images'
import { getCloudPath, getPostPolicy, type Credentials } from './postPolicy'
import { withoutPlace } from './withoutPlace'

interface UploadProgress {
  progress: number
  totalBytesSent: number
  totalBytesExpectedToSend: number
}

export interface Upload {
  /** A path, a data URL, or a chosen file. */
  file?: string | { path: string }
  /** The folder in the object store, for example "small/" for small copies. */
  pre?: string
  /** The file's name in the object store, without the extension. By default, a new id. */
  key?: string
  onProgressUpdate?: (progress: UploadProgress) => void
  signal?: AbortSignal
}

/**
 * Uploads a file and returns its public address. `canal` selects the storage: "2" is the object store, "1" the app's own server, "4" the
 * storage of a cloud-function provider.
 */
export const uploadFile = Object.assign(storeFile, { canal: '2' })

async function storeFile(upload: Upload): Promise<string> {
  const file = await formatHEIC(pathOf(upload.file))
  const store = channels[uploadFile.canal]
  if (!store) throw new Error('文件上传失败')
  return store({ ...upload, file })
}

const channels: Record<string, (upload: Upload) => Promise<string>> = { 1: localUpload, 2: cloudUpload, 4: cloudSpaceUpload }

/** Runs at most four uploads to the object store at a time. Otherwise the browser would delay some, and their signatures could expire. */
const inTurn = createQueue(4)

export async function cloudUpload({ file, pre = '', key = timeId(), onProgressUpdate, signal }: Upload): Promise<string> {
  const path = pathOf(file)
  return inTurn(async () => {
    signal?.throwIfAborted()
    const { content, extension } = await openFile(path)
    const { credentials } = await ajax<{ credentials: Credentials }>({ url: '/qcloud/sessionCredentialsV2' })
    const policy = getPostPolicy(credentials)
    const objectKey = `${pre}${key}.${extension}`
    const { statusCode } = await send({
      url: `${policy.host}/`,
      file: content,
      fileName: `file.${extension}`,
      fields: {
        key: objectKey,
        'q-sign-algorithm': policy.signAlgorithm,
        'q-ak': policy.ak,
        'q-key-time': policy.keyTime,
        'q-signature': policy.signature,
        policy: policy.policy,
        'x-cos-security-token': policy.sessionToken,
      },
      onProgress: reportTo(onProgressUpdate),
      signal,
    })
    if (statusCode !== 204) throw new Error('文件上传失败')
    return getCloudPath(objectKey)
  })
}

export async function localUpload({ file, onProgressUpdate, signal }: Upload): Promise<string> {
  const { content, extension } = await openFile(pathOf(file))
  const url = BASE_URL + '/sysFileUpload/upload'
  const header = { token: get<string>(storageKey.token) ?? '' }
  const { text, statusCode } = await send({ url, header, file: content, fileName: `file.${extension}`, onProgress: reportTo(onProgressUpdate), signal })
  return defaultAfter<{ filePath: string }>({ data: JSON.parse(text), statusCode, header: {} }, { url, header }).filePath
}

export async function cloudSpaceUpload({ file, onProgressUpdate }: Upload): Promise<string> {
  const { content, extension } = await openFile(await formatHEIC(pathOf(file)))
  return storeInCloudSpace(cloudSpaceConfig, `${timeId()}.${extension}`, await withoutPlace(content), reportTo(onProgressUpdate))
}

function pathOf(file: Upload['file']): string {
  const path = typeof file === 'string' ? file : file?.path
  if (!path) throw new Error('file不能为空')
  return path
}

async function send(upload: http.Upload): Promise<{ text: string; statusCode: number }> {
  try {
    return await http.upload({ ...upload, file: await withoutPlace(upload.file) })
  } catch (cause) {
    throw new Error('文件上传失败', { cause })
  }
}

function reportTo(onProgressUpdate: Upload['onProgressUpdate']) {
  return ({ progress, bytesDone, bytesExpected }: http.TransferProgress) =>
    onProgressUpdate?.({ progress, totalBytesSent: bytesDone, totalBytesExpectedToSend: bytesExpected })
}
