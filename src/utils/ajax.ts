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
  /** A complete URL. For `ajax`, also a path of the main API. */
  url: string
  method?: 'GET' | 'POST'
  data?: object
  /** The body of a POST request as text. By default, the body is `data` as JSON. `ajax` ignores this field and always sends `data`. */
  body?: string
  header?: Record<string, string>
  /** Set if the request needs a logged-in user with a name. For other users, the login page opens and the request isn't sent. */
  getUserInfo?: boolean
  /** "tencent" for a response without a `ReplyEnvelope`. */
  requestType?: 'tencent'
  /** Never uses a cached response. Set this for forms, so that no old data is saved. */
  mustBeNew?: boolean
}

export interface ReplyEnvelope {
  /** "000000" success, "12580" no session, anything else a failure. */
  retCode: string | number
  /** The error message for the user. */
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

/** True if the latest response came from the cache. */
let isKept = false
export const isCutOff = () => isKept

let endSession = () => {}

/** Sets the function that is called when the server reports an expired session. */
export function onSessionExpired(handler: () => void): void {
  endSession = handler
}

/**
 * Sends a signed request to one of the app's own servers and returns the data of the response, or cached data if there is no network. Throws
 * if this isn't possible, or if the session ends meanwhile.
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
  // Some responses are cached. This happens later, when the browser is idle, and only if the session hasn't ended by then.
  void whenIdle().then(() => {
    if (isOfThisSession(signed)) void keepReply(call, response)
  })
  return result
}

/** Sends a request without signing it, and returns the raw response, whatever its status. */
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
  if (!isEnvelope(reply)) throw new TypeError(`${pathOf(url)} returned an invalid response`)
  const retCode = String(reply.retCode)
  if (retCode === '000000') return tidied(reply.data) as Result

  const failure = Object.assign(new Error(reply.retDesc || JSON.stringify(reply)), reply, { retCode })
  if (retCode !== noSession) console.error(pathOf(url), reply)
  // If a guest has logged in meanwhile, the response to a request from before the login must not end the new session.
  else if (isOfThisSession(options) && !pathOf(url).endsWith('/login/quit')) {
    endSession()
    openLogin()
  }
  throw failure
}

/** Removes the query, because it contains the session's token, which must not be logged. */
const pathOf = (url: string) => url.replace(/\?.*/, '')

/** The code for a record that is deleted or hidden from the user. */
export const hiddenRecord = '100001'
/** The codes of temporary errors: no session, server too busy, internal server error. */
const passing = [noSession, '100002', '100500']

/** Returns true if trying again is probably useless, for example because the record was deleted. */
export function isGone(error: unknown): boolean {
  return isEnvelope(error) && Boolean(error.retCode) && !passing.includes(String(error.retCode))
}

function isEnvelope(reply: unknown): reply is ReplyEnvelope {
  return typeof reply === 'object' && reply !== null && 'retCode' in reply
}

/** Returns the token of the current session, or '' if there is none. */
export function currentToken(): string {
  const kept = get<unknown>(storageKey.token)
  return typeof kept === 'string' ? kept : ''
}

function withQuery(url: string, fields: object): string {
  const pairs = Object.entries(fields).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `${url}?${pairs.join('&')}` : url
}

/** Returns the signature of a text: the MD5 of the text, the salt and the time. Objects are signed as JSON, other values as ''. */
export function encryption(value: unknown, time: number): string {
  const text = typeof value === 'string' ? value : typeof value === 'object' && value ? JSON.stringify(value) : ''
  return bytesToHex(md5(utf8ToBytes(text + salt + time)))
}

/** Returns the record's fields as "name=value", without escaping. */
export function data2formList(record: object): string[] {
  return Object.entries(record).map(([name, value]) => `${name}=${value}`)
}

/** Returns the fields that aren't undefined, sorted by the character codes of their names. Nested records aren't sorted. */
export function sortAsc(record: object): Record<string, unknown> {
  const present = Object.entries(record).filter(([, value]) => value !== undefined)
  return Object.fromEntries(present.sort(([one], [other]) => (one < other ? -1 : 1)))
}
