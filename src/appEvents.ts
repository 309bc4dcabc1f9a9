import type { PetRecord } from '@/api/diary'
import { createEmitter } from '@/platform/emitter'
import type { Place } from '@/platform/location'
import type { CallOffer } from './api/imMessage'

type SavedRecord = Pick<PetRecord, 'type' | 'tag' | 'petId'>

/** What pages tell each other, wherever they are: an event's name and what it carries. */
export interface AppEvents {
  appShow: void
  appHide: void
  /** A tab of the home shell, by its index. */
  switchTab: number
  /** Somebody liked an item (`type` 1) or took the like back (2). */
  global_like_event: { id: string; genre: string | number; type: 1 | 2 }
  /**
   * The server has changed something of this kind (`api/kinds`), or may have. Records and lists that show it are read again, except
   * on the page `by`, which has asked for the change and shows it already.
   */
  changed: { kind: string; by?: string }
  /** The server answers again. */
  answered: void
  /** The user has published a post (which one). */
  publish_dynamic: string
  /** The user has published an article (its title: the server doesn't say which one it is). */
  publish_article: string
  /** The user has changed a post (which one). */
  edit_dynamic: string
  /** A post or an article was collected or no longer, or deleted (which one). */
  collect_dynamic: { id: string; isStar: boolean }
  remove_dynamic: string
  collect_article: { id: string; isStar: boolean }
  remove_article: string
  /** Somebody was followed, with the id of that follow, or no longer is, with none. */
  follow: { userId: string; attentionId: string }
  /** The user has written into a chat. */
  message_sent: void
  /** A chat was taken out of the list: the other side's id, or the group's. */
  chat_removed: string
  /** The user has looked at their notices. */
  notices_read: void
  /** Money came into the user's wallet, or went. */
  wallet_reset_incomes: void
  /** The phone is connected to the chat server, again or for the first time. */
  im_login_success: void
  /** The other side is busy, or has refused the call. */
  callBusy: CallOffer
  callReject: void
  /** The call is over, whatever this phone does: the caller has given it up, or the session has ended. */
  callCancel: void
  /** A diary record was added, or changed. */
  publish_diary: SavedRecord
  edit_diary: SavedRecord & { id: string }
  /** The record's id. */
  remove_diary: string
  /** What a seller has written about goods: prices of their variants, the specs as a whole, the description. */
  saveSpecDetail: void
  saveSpecs: void
  saveGoodDetail: void
  /** An address was chosen on a page of its own. */
  addressSelected: Place
  /** The user took a picture of the screen. */
  userCaptureScreen: void
}

export const appEvents = createEmitter<AppEvents>()

/** What the browser's other windows hear, too. */
const shared = [
  'changed', 'global_like_event', 'follow', 'collect_dynamic', 'collect_article', 'remove_dynamic', 'remove_article',
  'wallet_reset_incomes', 'notices_read', 'chat_removed',
] as const

/** From now on all windows of this browser hear what has changed in one of them. */
export function joinWindows(): void {
  if (!('BroadcastChannel' in globalThis)) return
  const others = new BroadcastChannel('lumeko-events')
  let isTold = false
  for (const name of shared) appEvents.on(name, (payload) => isTold || others.postMessage([name, payload]))
  others.onmessage = ({ data: [name, payload] }: MessageEvent<['changed', AppEvents['changed']]>) => {
    isTold = true
    // The page that has asked for a change stands in the other window.
    appEvents.emit(name, name === 'changed' ? { kind: payload.kind } : payload)
    isTold = false
  }
}
