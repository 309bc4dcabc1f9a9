import { v4 as guid } from 'uuid'
import { createEmitter } from './emitter'
import { get, set } from './storage'

/** A message from the push service. */
interface PushMessage {
  title: string
  content: string
  /** JSON text. */
  extras: string
}

export const pushEvents = createEmitter<{ receive: PushMessage; click: PushMessage }>()

interface Delivery extends PushMessage {
  /** The id of the user who gets the message. */
  alias: string
  /** True if the user has tapped the notification. */
  isOpened?: boolean
}

const aliasKey = 'phone.pushAlias'

/**
 * Receives push messages through a `BroadcastChannel`, because a real push service needs a contract. The app itself sends no such messages. To
 * test one, send it from the console of another window.
 */
export function watchPush(): void {
  new BroadcastChannel('phone-push').onmessage = ({ data: { alias, isOpened, ...message } }: MessageEvent<Delivery>) => {
    if (alias === get(aliasKey)) pushEvents.emit(isOpened ? 'click' : 'receive', message)
  }
}

/** Returns the id of this phone for the push service. */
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
