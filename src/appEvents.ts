import type { ConversationType } from '@/api/conversationType'
import type { PetRecord } from '@/api/diary'
import type { FeedCard } from '@/api/dynamic'
import { createEmitter } from '@/platform/emitter'
import type { Place } from '@/platform/location'
import type { CallOffer } from './api/imMessage'

type SavedRecord = Pick<PetRecord, 'type' | 'tag' | 'petId'>

/** The events for the whole app, with the types of their data. */
export interface AppEvents {
  appShow: void
  appHide: void
  /** Opens the item with this index in the home page's tab bar: a tab, or the page of the button in the middle. */
  switchTab: number
  /** The user has liked an item (`type` 1) or removed the like again (2). */
  global_like_event: { id: string; genre: string | number; type: 1 | 2 }
  /**
   * Records of one kind, such as "order", may have changed on the server, so most pages with these records reload. `by` is the id of the page
   * that made the change. This page updates itself instead.
   */
  changed: { kind: string; by?: string }
  /** The network is back after an interruption, so data that couldn't be loaded meanwhile is requested again. */
  answered: void
  /** The id of a new post. */
  publish_dynamic: string
  /** The title of a new article. The event can't contain the id, because the server doesn't return it. */
  publish_article: string
  /** The id of an edited post or article, and the new values for its card. */
  edit_card: { id: string; changed: Partial<FeedCard> }
  /** The user has collected a post, or removed it from their collection. */
  collect_dynamic: { id: string; isStar: boolean }
  /** The id of a deleted post. Also sent if the user opens a post that its author has deleted meanwhile. */
  remove_dynamic: string
  collect_article: { id: string; isStar: boolean }
  /** The id of a deleted article. Sent in the same cases as `remove_dynamic`. */
  remove_article: string
  /** The user has followed or unfollowed somebody. `attentionId` is the id that `unfollow` needs, or "" if the user has unfollowed. */
  follow: { userId: string; attentionId: string }
  /** The user has sent a new chat message, which may still wait for the network. */
  message_sent: void
  /** A chat was removed from the list of chats. The value is the id of the other user or of the group. */
  chat_removed: string
  /** The user has cleared the messages of a chat. `time` is the time up to which they were cleared, in milliseconds. */
  clear_chat_history: { id: string; type: ConversationType; time: number }
  /** The user has opened a list of notices, so the server has marked these notices as read. */
  notices_read: void
  /** The balance of the user's wallet may have changed. */
  wallet_reset_incomes: void
  /** The app has connected to the chat server, for the first time or again. */
  im_login_success: void
  /** The call was not accepted, because the other user already has another call. */
  callBusy: CallOffer
  callReject: void
  /** The call has ended, for example because the caller has cancelled. */
  callCancel: void
  publish_diary: SavedRecord
  edit_diary: SavedRecord & { id: string }
  remove_diary: string
  /** The seller has saved the prices and stock of the variants. */
  saveSpecDetail: void
  /** The seller has saved the specs. */
  saveSpecs: void
  /** Tells the goods form to read the description of the goods again. Also sent while the seller is still typing. */
  saveGoodDetail: void
  /** The user has chosen an address on the map page. */
  addressSelected: Place
  /** The user took a screenshot. Browsers don't report this, but a native app can. */
  userCaptureScreen: void
}

export const appEvents = createEmitter<AppEvents>()

/** The events that other windows of the browser also receive. */
const shared = [
  'changed', 'global_like_event', 'follow', 'collect_dynamic', 'collect_article', 'edit_card', 'remove_dynamic', 'remove_article',
  'wallet_reset_incomes', 'notices_read', 'chat_removed', 'clear_chat_history',
] as const

/** Passes the shared events on to the other windows of this browser, and receives theirs. */
export function joinWindows(): void {
  if (!('BroadcastChannel' in globalThis)) return
  const others = new BroadcastChannel('lumeko-events')
  let isTold = false
  for (const name of shared) appEvents.on(name, (payload) => isTold || others.postMessage([name, payload]))
  others.onmessage = ({ data: [name, payload] }: MessageEvent<['changed', AppEvents['changed']]>) => {
    isTold = true
    // The page that made the change is in the other window, so `by` is left out.
    appEvents.emit(name, name === 'changed' ? { kind: payload.kind } : payload)
    isTold = false
  }
}
