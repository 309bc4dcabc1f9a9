import { createEmitter } from '@/platform/emitter'

/** What pages tell each other, wherever they are: an event's name and what it carries. */
export interface AppEvents {
  appShow: void
  appHide: void
  /** A tab of the home shell, by its index. */
  switchTab: number
  /** Somebody liked an item (`type` 1) or took the like back (2). */
  global_like_event: { id: string; genre: string | number; type: 1 | 2; from: string }
  /** A post or an article was changed, collected, or deleted (which one). */
  alter_dynamic: void
  collect_dynamic: void
  remove_dynamic: string
  alter_article: void
  collect_article: void
  remove_article: string
  /** Somebody was followed, or no longer is. */
  follow: void
  /** The user took a picture of the screen. */
  userCaptureScreen: void
}

export const appEvents = createEmitter<AppEvents>()
