import { v4 as guid } from 'uuid'
import { createEmitter } from './emitter'
import { get, set } from './storage'

/**
 * A message from the push service. The service sends messages to an alias, which is a user's id. They arrive on the phone that was bound to
 * this alias.
 *
 * To use a push service, the operator needs a contract. Without a service, another window of the browser can send messages as `{ alias,
 * title, content, extras }` on the `BroadcastChannel` "phone-push". If `isOpened` is set, the app behaves as if the user had tapped the
 * notification.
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
