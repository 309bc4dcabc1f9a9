import { createHash } from 'node:crypto'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServer } from '../scripts/server.mjs'
import type { LoginReply } from '../src/api/user.ts'
import { sign as salt } from '../src/config.ts'

/** A running backend. The functions `post` and `get` below send signed requests to it, as the app does. */
export interface Backend {
  address: string
  smsCode: string
  resetCode: string
  pid: number
  ended: Promise<number | null>
  stop: () => Promise<unknown>
}

export interface Reply<Data = unknown> {
  retCode: string
  retDesc: string
  data: Data
}

export function newFolder(): string {
  return mkdtempSync(join(tmpdir(), 'lumeko-server-'))
}

export function startBackend(data: string, ...args: string[]): Promise<Backend> {
  return startServer(['--port', '0', '--data', data, ...args]) as Promise<Backend>
}

/** Stops a backend, if it was started, and deletes its folder. */
export async function clear(folder: string, backend?: Partial<Backend>): Promise<void> {
  await backend?.stop?.()
  rmSync(folder, { recursive: true })
}

/** A path of the main API, such as "/user/getUserInfo", or a path of another API, such as "im/userGroup/myList". */
export type Path = `/${string}` | `${'mall' | 'im'}/${string}`

export async function post<Data>(backend: Pick<Backend, 'address'>, path: Path, fields: object = {}, token = ''): Promise<Reply<Data>> {
  const body = JSON.stringify(fields)
  const time = String(Date.now())
  const headers = { 'content-type': 'application/json', token, 'req-time': time, sign: md5(body + salt + time) }
  const response = await fetch(urlOf(backend, path), { method: 'POST', body, headers })
  return (await response.json()) as Reply<Data>
}

export async function get<Data>(backend: Pick<Backend, 'address'>, path: Path, fields: Record<string, string> = {}, token = ''): Promise<Reply<Data>> {
  const time = String(Date.now())
  const query = { ...fields, token, 'req-time': time }
  const sign = md5(Object.entries(query).map((pair) => pair.join('=')).join('&') + salt + time)
  const response = await fetch(`${urlOf(backend, path)}?${new URLSearchParams({ ...query, sign }).toString()}`)
  return (await response.json()) as Reply<Data>
}

/**
 * Sends the same request for several users. Returns "ok" or the server's error message for each user. `people` contains the session tokens.
 * Put the record's owner first in `people`: the requests are sent in reverse order, and the owner's request may delete the record.
 */
export async function tryAs<Person extends string>(
  people: Record<Person, string>,
  call: (token: string) => Promise<Reply>,
): Promise<Record<Person, string>> {
  const results = { ...people }
  for (const person of (Object.keys(people) as Person[]).reverse()) {
    const { retCode, retDesc } = await call(people[person])
    results[person] = retCode === '000000' ? 'ok' : retDesc
  }
  return results
}

/** A logged-in user. `request` returns the whole response. `call` returns only its data, and throws if the server refuses the request. */
export interface Person extends LoginReply {
  request: <Data>(path: Path, fields?: object) => Promise<Reply<Data>>
  call: <Data>(path: Path, fields?: object) => Promise<Data>
}

/** Logs a user in with an SMS code. Creates an account if the phone number has none. */
export async function logIn(backend: Pick<Backend, 'address' | 'smsCode'>, mobile: string): Promise<Person> {
  await post(backend, '/sms/sendSms', { mobile, type: 'login' })
  const { data, retDesc } = await post<LoginReply>(backend, '/login/loginOrRegister', { mobile, verCode: backend.smsCode })
  if (retDesc) throw new Error(retDesc)
  const request: Person['request'] = (path, fields) => post(backend, path, fields, data.token)
  const call = async <Data>(path: Path, fields?: object) => {
    const reply = await request<Data>(path, fields)
    if (reply.retDesc) throw new Error(`${path}: ${reply.retDesc}`)
    return reply.data
  }
  return { ...data, request, call }
}

/** Publishes a post and returns its id. */
export async function publish({ call }: Person, fields: object): Promise<string> {
  return (await call<{ data: { id: string } }>('/dynamicInfo/add', fields)).data.id
}

/** Adds a delivery address as the user's default address and returns its id. */
export async function addAddress({ call }: Person, fields: object = {}): Promise<string> {
  await call('mall/userReceiveAddr/add', { userName: '阿福', mobile: '13000000000', adcode: '510104', address: '梧桐里12号', isDefault: 1, ...fields })
  return (await call<{ id: string }>('mall/userReceiveAddr/userDefault')).id
}

function urlOf({ address }: Pick<Backend, 'address'>, path: Path): string {
  return `${address}/api/${path.startsWith('/') ? 'main' : ''}${path}`
}

function md5(text: string): string {
  return createHash('md5').update(text).digest('hex')
}
