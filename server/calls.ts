import type { WebSocket } from 'ws'
import { callOff, channelOf, endChannel } from './records/channels.ts'
import { commands, push } from './socket.ts'
import { afterSave, change } from './tables.ts'
import { say } from './upgrade.ts'

/** The WebSocket close code for a phone without a valid token. */
const refused = 4001
/** The WebSocket close codes that a phone sends when it leaves the call (1000), or when the app is closed or reloaded (1001). */
const farewells = [1000, 1001]
/**
 * How long the other phone can still ring after the caller's connection has ended, in milliseconds: `farewell` if the caller has left the
 * call or closed the app, `silence` if the connection broke and the caller may reconnect.
 */
export const limits = { farewell: 1000, silence: 10_000 }

/** The sockets of the phones in each call, by call id and token. A closed socket stays here while the other phone is still connected. */
const channels = new Map<string, Map<string, WebSocket>>()

/** Connects a phone with the other phone of a call and relays their messages. Sound and video don't pass through the server. */
export function enterCall(phone: WebSocket, query: URLSearchParams): void {
  const token = query.get('token') ?? ''
  const channel = channelOf(token)
  if (!channel) return phone.close(refused)

  const { id, tokens } = channel
  const seats = channels.get(id) ?? new Map<string, WebSocket>()
  const other = () => [...seats].find(([each]) => each !== token)?.[1]
  const former = seats.get(token)
  channels.set(id, seats.set(token, phone))
  former?.terminate()

  tell(phone, { type: 'joined' })
  // Only the caller makes WebRTC offers, so that two offers never collide.
  const isCaller = token === tokens[0]
  if (other()) tell(phone, { type: 'peer', offers: isCaller })
  tell(other(), { type: 'peer', offers: !isCaller })

  phone.on('message', (data: Buffer) => say(other(), data.toString()))
  phone.on('close', (code) => {
    if (seats.get(token) !== phone) return
    const hasLeft = farewells.includes(code)
    if (hasLeft) {
      // `afterSave` catches and logs errors, for example if the disk is full. Without it, such an error would crash the server.
      afterSave(() => change(() => endChannel(id)))
      tell(other(), { type: 'offline' })
    }
    if ([...seats.values()].every(({ readyState }) => readyState === phone.CLOSED)) channels.delete(id)
    setTimeout(() => channels.has(id) || afterSave(() => stopRinging(id)), hasLeft ? limits.farewell : limits.silence).unref()
  })
}

function stopRinging(id: string): void {
  const signal = change(() => callOff(id))
  if (signal?.to) push(signal.to, commands.signal, { ...signal, cmd: commands.signal, createTime: Date.now() })
}

function tell(phone: WebSocket | undefined, message: object): void {
  say(phone, JSON.stringify(message))
}
