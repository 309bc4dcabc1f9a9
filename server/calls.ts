import type { WebSocket } from 'ws'
import { callOff, channelOf, endChannel } from './records/channels.ts'
import { commands, push } from './socket.ts'
import { afterSave, change } from './tables.ts'
import { say } from './upgrade.ts'

/** Tells a phone that its token opens nothing, or no longer. */
const refused = 4001
/** What a browser's socket closes with when the user hangs up or leaves the page. A broken network says nothing. */
const farewells = [1000, 1001]
/** So many milliseconds a caller may be gone before the other phone stops ringing: who has left says so first, who is cut off may come back. */
export const limits = { farewell: 1000, silence: 10_000 }

/** Who is in the channel of a call, by token. A phone whose network broke keeps its seat until it comes back. */
const channels = new Map<string, Map<string, WebSocket>>()

/** Introduces the two phones of a call to each other and passes on what they say; sound and pictures go their own way. */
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
  // Only the caller ever makes offers, so that two never cross.
  const isCaller = token === tokens[0]
  if (other()) tell(phone, { type: 'peer', offers: isCaller })
  tell(other(), { type: 'peer', offers: !isCaller })

  phone.on('message', (data: Buffer) => say(other(), data.toString()))
  phone.on('close', (code) => {
    if (seats.get(token) !== phone) return
    const hasLeft = farewells.includes(code)
    if (hasLeft) {
      // A failure on a full disk is told there; here it would end the server.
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
