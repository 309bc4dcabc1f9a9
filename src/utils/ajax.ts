import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { appVersion, BASE_URL, sign as salt, storageKey } from '@/config'
import { locale } from '@/i18n'
import * as http from '@/platform/http'
import { readNetworkType } from '@/platform/network'
import { showToast } from '@/platform/notices'
import { topPage } from '@/platform/pageStack'
import { read } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { openLogin } from './openLogin'

/**
 * Every call of the app's own servers: it signs the request with the session's token, reads the reply and tells the user
 * what went wrong. The reply to a session that has ended meanwhile is dropped here, for all callers: it only rejects.
 */
export interface RequestOptions {
  /** A path of the main API, or a whole address. */
  url: string
  method?: 'GET' | 'POST'
  data?: object
  /** The text that is sent, where it isn't simply made of `data`. */
  body?: string
  header?: Record<string, string>
  /** Needs a user with a name; anybody else comes to the login page. */
  getUserInfo?: boolean
  /** "tencent": the reply comes without an envelope. */
  requestType?: 'tencent'
}

export type Before = (options: RequestOptions) => RequestOptions | Promise<RequestOptions>
export type After = <Result>(response: http.HttpResponse, options: RequestOptions) => Result | Promise<Result>

export interface ReplyEnvelope {
  /** "000000" success, "12580" no session, anything else a failure. */
  retCode: string
  /** What the user reads about a failure. */
  retDesc: string
  data?: unknown
}

const device = {
  'user-brand': systemInfo.brand,
  'user-model': systemInfo.model,
  'user-platform': systemInfo.platform,
  'user-system': systemInfo.system,
  'user-language': locale,
  'user-channel': 'APP',
  'user-version': appVersion.version,
}

/** Said where no server has given a reason. */
const unclear = '操作失败,请稍后尝试'

let endSession = () => {}

/** Connects what ends the session on this phone when the server says that it has expired. */
export function onSessionExpired(handler: () => void): void {
  endSession = handler
}

export async function ajax<Result = unknown>(
  options: RequestOptions,
  before: Before = defaultBefore,
  after: After = defaultAfter,
): Promise<Result> {
  const url = options.url.startsWith('http') ? options.url : BASE_URL + options.url
  const signed = await before({ ...options, url })
  const page = topPage()
  const response = await request(signed).catch((failure: unknown) => {
    // Who still waits for it reads so. Callers with better words say them right after this.
    if (topPage() === page) showToast(unclear)
    void warnWhenOffline()
    throw failure
  })
  return after<Result>(response, signed)
}

/** Sends without a signature and gives the answer as it is, whatever its status. */
export function request({ url, method = 'POST', data = {}, body, header }: RequestOptions): Promise<http.HttpResponse> {
  if (method === 'GET') return http.request({ url: withQuery(url, data), method, header })
  return http.request({ url, method, header: { 'content-type': 'application/json', ...header }, body: body ?? JSON.stringify(data) })
}

export function defaultBefore({ getUserInfo, ...options }: RequestOptions): RequestOptions {
  if (getUserInfo && !read<{ userName?: string }>(storageKey.sessionUserInfo)?.userName) {
    openLogin()
    throw new Error('未登录')
  }
  const data = sortAsc(options.data ?? {})
  const body = JSON.stringify(data)
  const token = currentToken()
  const time = Date.now()
  const header = { ...options.header, ...device, token, sign: encryption(body, time), 'req-time': String(time) }
  if (options.method !== 'GET') return { ...options, data, body, header }

  const query = { ...data, token, 'req-time': time }
  const sign = encryption(data2formList(query).join('&'), time)
  return { ...options, url: withQuery(options.url, { ...query, sign }), data: undefined, header }
}

export function defaultAfter<Result>(response: http.HttpResponse, options: RequestOptions): Result {
  return readReply(response, options, showToast)
}

/** Leaves the message to the caller. */
export function silentAfter<Result>(response: http.HttpResponse, options: RequestOptions): Result {
  return readReply(response, options, () => {})
}

function readReply<Result>({ data: reply }: http.HttpResponse, options: RequestOptions, tell: (text: string) => void): Result {
  const { url, header, requestType } = options
  if (header?.token && header.token !== currentToken()) throw new Error('登录状态已变化')
  if (requestType === 'tencent') return reply as Result

  const envelope = isEnvelope(reply) ? reply : { retCode: '', retDesc: unclear, data: undefined }
  if (envelope.retCode === '000000') return countsAsNumbers(envelope.data) as Result

  const failure = Object.assign(new Error(envelope.retDesc || JSON.stringify(envelope)), envelope)
  const path = url.replace(/\?.*/, '')
  if (envelope.retCode !== '12580') {
    console.error(path, reply)
    tell(failure.message)
  } else if (!path.endsWith('/login/quit')) {
    endSession()
    openLogin()
  }
  throw failure
}

/** Whether a call failed because the server said no, and not because there was no answer. */
export function isRefusal(error: unknown): boolean {
  return isEnvelope(error) && Boolean(error.retCode)
}

function isEnvelope(reply: unknown): reply is ReplyEnvelope {
  return typeof reply === 'object' && reply !== null && 'retCode' in reply
}

function currentToken(): string {
  return read<string>(storageKey.token) ?? ''
}

async function warnWhenOffline(): Promise<void> {
  if ((await readNetworkType()) === 'none') showToast('网络连接断开，请检查网络设置')
}

function withQuery(url: string, fields: object): string {
  const pairs = Object.entries(fields).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `${url}?${pairs.join('&')}` : url
}

/** Signs a text: its MD5 with the salt and the time. A record or a list counts as its JSON text, anything else as nothing. */
export function encryption(value: unknown, time: number): string {
  const text = typeof value === 'string' ? value : typeof value === 'object' && value ? JSON.stringify(value) : ''
  return bytesToHex(md5(utf8ToBytes(text + salt + time)))
}

/** The record's fields as "name=value", unescaped. */
export function data2formList(record: object): string[] {
  return Object.entries(record).map(([name, value]) => `${name}=${value}`)
}

/** The fields that have a value, ordered by their names' code units; what they hold keeps its own order. */
export function sortAsc(record: object): Record<string, unknown> {
  const present = Object.entries(record).filter(([, value]) => value !== undefined)
  return Object.fromEntries(present.sort(([one], [other]) => (one < other ? -1 : 1)))
}

/** Servers send counts as numbers or as text; the app adds to them. */
export function countsAsNumbers<Value>(value: Value): Value {
  if (typeof value !== 'object' || !value) return value
  for (const [name, field] of Object.entries(value)) {
    const isCount = typeof field === 'string' && /^(count|canNumber)$|Count$/.test(name) && /^\d+$/.test(field)
    if (isCount) Object.assign(value, { [name]: Number(field) })
    else countsAsNumbers(field)
  }
  return value
}
