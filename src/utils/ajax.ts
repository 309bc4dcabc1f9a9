import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { appVersion, BASE_URL, sign as salt, storageKey } from '@/config'
import { locale } from '@/i18n'
import * as http from '@/platform/http'
import { reachesOwnServer } from '@/platform/network'
import { get } from '@/platform/storage'
import { systemInfo } from '@/platform/system'
import { whenIdle } from './delay'
import { findReply, keepReply } from './keptReplies'
import { noSession, openLogin, withoutSession } from './openLogin'
import { tidied } from './tidied'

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
  /** Without a network the last reply won't do: a form would save what is old. */
  mustBeNew?: boolean
}

export interface ReplyEnvelope {
  /** "000000" success, "12580" no session, anything else a failure. */
  retCode: string | number
  /** What the user reads about a failure. */
  retDesc?: string | null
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

/** Whether the latest answer was one that this phone had kept. */
let isKept = false
export const isCutOff = () => isKept

let endSession = () => {}

/** Connects what ends the session on this phone when the server says that it has expired. */
export function onSessionExpired(handler: () => void): void {
  endSession = handler
}

/**
 * Every call of the app's own servers: it signs the request with the session's token and reads the reply. A failure rejects
 * with what the user may read as its message; `api/bindApi` tells who says it. The reply to a session that has ended
 * meanwhile is dropped here, for all callers: it only rejects.
 */
export async function ajax<Result = unknown>(options: RequestOptions): Promise<Result> {
  const url = options.url.startsWith('http') ? options.url : BASE_URL + options.url
  const call = { ...options, url }
  const signed = defaultBefore(call)
  const response = await request(signed).catch(async (failure: unknown) => {
    if (await reachesOwnServer()) throw failure
    const kept = options.mustBeNew ? undefined : await findReply(call)
    if (!kept) throw new Error('网络连接断开，请检查网络设置')
    return kept
  })
  isKept = !response.statusCode
  const result = defaultAfter<Result>(response, signed)
  // What it brings is drawn first, and by then the session may have ended.
  void whenIdle().then(() => {
    if (isOfThisSession(signed)) void keepReply(call, response)
  })
  return result
}

/** Sends without a signature and gives the answer as it is, whatever its status. */
export function request({ url, method = 'POST', data = {}, body, header }: RequestOptions): Promise<http.HttpResponse> {
  if (method === 'GET') return http.request({ url: withQuery(url, data), method, header })
  return http.request({ url, method, header: { 'content-type': 'application/json', ...header }, body: body ?? JSON.stringify(data) })
}

export function defaultBefore({ getUserInfo, ...options }: RequestOptions): RequestOptions {
  if (getUserInfo && !get<{ userName?: string }>(storageKey.sessionUserInfo)?.userName) {
    openLogin()
    throw withoutSession('未登录')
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

const isOfThisSession = ({ header }: RequestOptions) => (header?.token ?? '') === currentToken()

export function defaultAfter<Result>({ data: reply }: http.HttpResponse, options: RequestOptions): Result {
  const { url, header, requestType } = options
  if (header?.token && !isOfThisSession(options)) throw withoutSession('登录状态已变化')
  if (requestType === 'tencent') return reply as Result
  if (!isEnvelope(reply)) throw new TypeError(`${pathOf(url)} gave no reply that can be read`)
  const retCode = String(reply.retCode)
  if (retCode === '000000') return tidied(reply.data) as Result

  const failure = Object.assign(new Error(reply.retDesc || JSON.stringify(reply)), reply, { retCode })
  if (retCode !== noSession) console.error(pathOf(url), reply)
  // What a guest asked for ends nothing when they have logged in meanwhile.
  else if (isOfThisSession(options) && !pathOf(url).endsWith('/login/quit')) {
    endSession()
    openLogin()
  }
  throw failure
}

/** Without what a query tells of the session. */
const pathOf = (url: string) => url.replace(/\?.*/, '')

/** No session, too many people, a fault of the server's own. */
const passing = [noSession, '100002', '100500']

/** Whether the server refused a record for good: it doesn't exist (any more), or isn't for this user. */
export function isGone(error: unknown): boolean {
  return isEnvelope(error) && Boolean(error.retCode) && !passing.includes(String(error.retCode))
}

function isEnvelope(reply: unknown): reply is ReplyEnvelope {
  return typeof reply === 'object' && reply !== null && 'retCode' in reply
}

/** Of the session that this phone keeps; anything but a text is none. */
export function currentToken(): string {
  const kept = get<unknown>(storageKey.token)
  return typeof kept === 'string' ? kept : ''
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
