import http from 'node:http'
import { IDBFactory } from 'fake-indexeddb'
import { createPinia, setActivePinia } from 'pinia'
import { afterAll, expect, test, vi } from 'vitest'
import { WebSocket as Socket } from 'ws'
import { ConversationType } from '@/api/conversationType'
import { startServer } from '../../scripts/server.mjs'
import { clear, logIn, newFolder, post, type Backend } from '../../server/testing'
import type { LoginReply } from '../api/user'

/**
 * Two phones chat while connections break, requests are lost, the backend restarts and clocks are wrong. In the end, both phones must show
 * every message once, in the same order. `npm run bench -- network` runs a longer test.
 */
const storm = { messages: 400, cuts: 12, kills: 1, seconds: 3, ...(JSON.parse(process.env.STORM ?? '{}') as object) }
/** Some time limits of the app are divided by this number, so that the test is faster. */
const haste = 20

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
let isStormy = true

const data = newFolder()
let backend: Backend
let port = '0'

/** Starts the backend with a clock that is wrong by up to two seconds. */
async function startBackend() {
  const skew = Math.round((Math.random() - 0.5) * 4000)
  vi.stubEnv('NODE_OPTIONS', `--import=data:text/javascript,${encodeURIComponent(`const now=Date.now;Date.now=()=>now()+${skew}`)}`)
  backend = (await startServer(['--port', port, '--data', data])) as Backend
  port = new URL(backend.address).port
}

async function killBackend() {
  process.kill(backend.pid, 'SIGKILL')
  await backend.ended
  await startBackend()
}

afterAll(() => clear(data, backend))

/** A socket that the test can break. A broken socket either closes, or stays open and drops everything. */
class ShakySocket {
  static readonly OPEN = 1
  /** The latest socket of each phone, by the token of the phone's user. */
  static readonly latest = new Map<string, ShakySocket>()
  onmessage?: ((event: { data: string }) => void) | null
  onclose?: (() => void) | null
  onerror?: (() => void) | null
  private isSilent = false
  private readonly socket: Socket

  constructor(address: string) {
    ShakySocket.latest.set(new URL(address).searchParams.get('token') ?? '', this)
    this.socket = new Socket(address)
    this.socket.on('message', (frame: Buffer) => this.isSilent || this.onmessage?.({ data: frame.toString() }))
    this.socket.on('close', () => this.isSilent || this.onclose?.())
    this.socket.on('error', () => this.isSilent || this.onerror?.())
  }

  get readyState() {
    return this.isSilent ? ShakySocket.OPEN : this.socket.readyState
  }

  send(text: string) {
    if (!this.isSilent) this.socket.send(text)
  }

  close() {
    if (this.isSilent) this.socket.terminate()
    else this.socket.close()
  }

  cut() {
    if (Math.random() < 0.4) this.isSilent = true
    else this.socket.terminate()
  }
}

function send(url: string, { method, headers, body }: { method: string; headers: Record<string, string>; body?: string }) {
  return new Promise<Response>((resolve, reject) => {
    const request = http.request(url, { method, headers: { ...headers, 'content-length': Buffer.byteLength(body ?? '') }, timeout: 10_000 / haste }, (answer) => {
      let text = ''
      answer.on('data', (part: Buffer) => (text += part.toString())).on('end', () => resolve(new Response(text))).on('error', reject)
    })
    request.on('timeout', () => request.destroy(new Error('timeout'))).on('error', reject).end(body)
  })
}

async function shakyFetch(url: string, sent: Parameters<typeof send>[1]) {
  const fate = isStormy && url.endsWith('/message/send') ? Math.random() : 1
  if (fate < 0.01) throw new TypeError('The request is lost')
  if (fate < 0.02) {
    setTimeout(() => void send(url, sent).catch(() => {}), Math.random() * 300)
    throw new TypeError('The request comes late')
  }
  const answer = await send(url, sent)
  if (fate < 0.04) throw new TypeError('The answer is lost')
  if (fate < 0.06) await wait(Math.random() * 100)
  return answer
}

/** Starts the app with its own memory and storage, as on a separate phone. */
async function openPhone({ token, userInfo }: LoginReply, peer: string) {
  vi.resetModules()
  vi.stubGlobal('indexedDB', new IDBFactory())
  setActivePinia(createPinia())
  const storage = await import('@/platform/storage')
  await storage.load()
  const { limits: socketLimits } = await import('@/socket')
  const { limits: outboxLimits } = await import('@/store/modules/chat/outbox')
  Object.assign(socketLimits, { beat: 5000 / haste, login: 10_000 / haste, history: 30_000 / haste })
  Object.assign(outboxLimits, { pause: 1000 / haste, patience: 240_000 / haste })
  const { default: IM } = await import('@/IM')
  const { useUserStore } = await import('@/store/modules/user')
  const { useChatStore } = await import('@/store/modules/chat')
  const chat = useChatStore()
  await useUserStore().login({ token, userInfo })
  const room = chat.openRoom(peer, ConversationType.Single)
  return {
    write: (content: string) => chat.sendMessage({ id: peer, type: ConversationType.Single }, { msgType: 0, content }),
    cut: () => ShakySocket.latest.get(token)?.cut(),
    rows: () => room.pool.rows.value,
    readAll: async () => {
      while (await room.more().catch(() => wait(50).then(() => true)));
    },
    /** Loads the missed messages. Then waits for a response on the socket: all messages that were pushed before the response have then arrived. */
    catchUp: async () => {
      do await room.fill()
      while (!(await IM.getHistory({ fromUserId: peer, count: 1 }).catch(() => wait(50))))
    },
    leave: () => chat.logoutChat(),
  }
}

test('every message arrives once and in order, even if connections break and the server restarts', { timeout: 10 * 60_000 }, async () => {
  // With a BroadcastChannel, the two phones would share one session, like two windows of a browser.
  Reflect.deleteProperty(globalThis, 'BroadcastChannel')
  vi.stubGlobal('WebSocket', ShakySocket)
  vi.stubGlobal('fetch', shakyFetch)
  vi.spyOn(console, 'error').mockReturnValue()
  await startBackend()
  vi.stubEnv('VITE_BASE_URL', `${backend.address}/api/main`)
  vi.stubEnv('VITE_IM_BASE_URL', `${backend.address}/api/im`)
  vi.stubEnv('VITE_IM_IP', '127.0.0.1')
  vi.stubEnv('VITE_IM_PORT', port)
  const [one, other] = [await logIn(backend, '13000000001'), await logIn(backend, '13000000002')]
  await post(backend, '/attentionInfo/add', { toUserId: other.userInfo.userId }, one.token)
  await post(backend, '/attentionInfo/add', { toUserId: one.userInfo.userId }, other.token)
  // The phones' clocks are seven minutes ahead.
  const { now } = Date
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 7 * 60_000)
  const phones = [await openPhone(one, other.userInfo.userId), await openPhone(other, one.userInfo.userId)]

  const { messages, cuts, kills, seconds } = storm
  const start = performance.now()
  const passed = () => (performance.now() - start) / seconds / 1000
  /** Calls `strike` the given number of times, at random moments of the test. */
  async function throughout(times: number, strike: (count: number) => unknown) {
    for (let count = 0; count < times; count++) {
      const due = (count + Math.random()) / times
      while (passed() < due) await wait(10)
      await strike(count)
    }
  }
  const strikes = [throughout(cuts, (count) => phones[count % 2]?.cut()), throughout(kills, killBackend)]
  const written = phones.map(() => 0)
  while (written.some((count) => count < messages / 2)) {
    const due = Math.min(1, passed()) * (messages / 2)
    phones.forEach((phone, index) => {
      for (; (written[index] ?? 0) < due; written[index] = (written[index] ?? 0) + 1) phone.write(`${index} ${written[index]}`)
    })
    await wait(20)
  }
  await Promise.all(strikes)
  isStormy = false

  const isWaiting = () => phones.some(({ rows }) => rows().some(({ isPlaced, status }) => !isPlaced || status === 'loading'))
  while (isWaiting()) await wait(50)
  await Promise.all(phones.map(({ catchUp }) => catchUp()))
  const seen = phones.map(({ rows }) => rows().map(({ content }) => content))
  await Promise.all(phones.map(({ readAll }) => readAll()))
  const all = phones.map(({ rows }) => rows().map(({ content }) => content))
  const expected = [0, 1].map((index) => Array.from({ length: messages / 2 }, (_, count) => `${index} ${count}`))
  for (const [index, texts] of expected.entries()) expect(all[0]?.filter((text) => text.startsWith(`${index} `))).toEqual(texts)
  expect(all[1]).toEqual(all[0])
  for (const rows of seen) expect(rows).toEqual(all[0]?.slice(-rows.length))
  phones.forEach(({ leave }) => leave())
})
