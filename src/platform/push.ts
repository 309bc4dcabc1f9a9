import { v4 as guid } from 'uuid'
import { createEmitter } from './emitter'
import { get, set } from './storage'

/**
 * The push service: messages that reach this phone from outside, addressed to an alias that was bound to it.
 *
 * Delivery takes the operator's contract with the service. Until then a message is handed over by another window of the
 * browser: `new BroadcastChannel('phone-push').postMessage({ alias, title, content, extras })`. With `isOpened` it
 * counts as one whose notification the user has tapped.
 */
interface PushMessage {
  title: string
  content: string
  /** JSON text. */
  extras: string
}

export const pushEvents = createEmitter<{ receive: PushMessage; click: PushMessage }>()

interface Delivery extends PushMessage {
  alias: string
  isOpened?: boolean
}

const aliasKey = 'phone.pushAlias'

export function watchPush(): void {
  new BroadcastChannel('phone-push').onmessage = ({ data: { alias, isOpened, ...message } }: MessageEvent<Delivery>) => {
    if (alias === get(aliasKey)) pushEvents.emit(isOpened ? 'click' : 'receive', message)
  }
}

/** Identifies this phone to the push service. */
export async function readPushClient(): Promise<string> {
  const kept = get<string>('phone.pushClient')
  if (kept) return kept
  const id = guid()
  await set('phone.pushClient', id)
  return id
}

export function bindPushAlias(alias: string): void {
  void set(aliasKey, alias)
}

export function unbindPushAlias(alias: string): void {
  if (get(aliasKey) === alias) void set(aliasKey, undefined)
}
