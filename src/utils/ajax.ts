import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { appVersion, BASE_URL, sign as salt, storageKey } from '@/config'
import * as http from '@/platform/http'
import { showToast } from '@/platform/notices'
import { read } from '@/platform/storage'

type Fields = Record<string, unknown>

export interface RequestOptions {
  /** A path of the main API, or a whole address. */
  url: string
  method?: 'GET' | 'POST'
  /** Fields of the request; a text is sent as it is. */
  data?: object | string
  header?: Record<string, string>
}

export type Before = (options: RequestOptions) => RequestOptions | Promise<RequestOptions>
export type After = (response: http.HttpResponse, options: RequestOptions) => unknown

export async function ajax<Result = unknown>(options: RequestOptions, before: Before = defaultBefore, after: After = defaultAfter): Promise<Result> {
  const url = options.url.startsWith('http') ? options.url : BASE_URL + options.url
  const signed = await before({ ...options, url })
  return (await after(await request(signed), signed)) as Result
}

export function request(options: RequestOptions): Promise<http.HttpResponse> {
  return http.request({ ...options, body: JSON.stringify(options.data) })
}

export function defaultBefore(options: RequestOptions): RequestOptions {
  return { ...options, header: { token: read<string>(storageKey.token) ?? '', 'user-version': appVersion.version } }
}

export function defaultAfter(response: http.HttpResponse): unknown {
  showToast('')
  return response.data as Fields
}

export const digest = (text: string) => bytesToHex(md5(utf8ToBytes(text + salt)))
