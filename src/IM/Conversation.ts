import { shallowReactive } from 'vue'
import { biz2Type, type ConversationType } from '@/api/conversationType'
import type { ImSession } from '@/api/session'
import { isSet, type Mention } from '@/api/records'

/** A text that the user has typed in a chat but not sent. In a group, `at` contains the mentions. */
export interface ChatDraft {
  txt: string
  at?: Mention[]
  /** When the draft was saved, in milliseconds. Don't correct the misspelled name: stored drafts contain it. */
  tiem: number
}

/** A chat with another user or with a group. */
export interface Conversation {
  /** The id of the other user or of the group. */
  id: string
  type: ConversationType
  /** The id of the server's record of this chat. Empty until the record is loaded. */
  sid: string
  avatar: string
  name: string
  /** The name that the user has given the chat, if any. It is shown instead of `name`. */
  remarks: string
  unread: number
  lastMessage: string
  lastTime?: number
  isTop: boolean
  /** True if new messages come without sound and notification. */
  isMute: boolean
  /** The id of a message that mentions the user or everybody, or empty. Cleared when the user opens the chat. */
  mention: string
  /** True if the message with the id `mention` mentions everybody. */
  mentionAll: boolean
  /** When the user cleared the history, in milliseconds, or 0. Messages up to this time are hidden. */
  clearTime: number
  /** The time of the latest message that the user has read on this phone, in milliseconds. */
  readTime: number
  /** The text that the user has typed but not sent. The phone stores it separately from the conversation. */
  _draft?: ChatDraft
}

export function createNullConversation(id: string, type: ConversationType): Conversation {
  return shallowReactive({
    id, type, sid: '', avatar: '', name: '', remarks: '', unread: 0, lastMessage: '', lastTime: undefined,
    isTop: false, isMute: false, mention: '', mentionAll: false, clearTime: 0, readTime: 0, _draft: undefined,
  })
}

/** Updates a conversation with the server's record. */
export function convertFromAPI(conversation: Conversation, session: ImSession): Conversation {
  return Object.assign(conversation, {
    id: session.toBizId,
    type: biz2Type(session.toBizType),
    sid: session.id,
    avatar: session.avatarUrl,
    name: session.userName,
    remarks: session.remarks || session.userNote || '',
    unread: session.unreadCount || 0,
    lastMessage: session.lastMsgContent ?? '',
    lastTime: session.lastMsgDate,
    isTop: isSet(session.isTop),
    isMute: isSet(session.isDisturb),
    mention: session.atMsgId ?? '',
    mentionAll: session.atMsgAll === 'true',
    clearTime: session.delMsgTime ?? 0,
  } satisfies Partial<Conversation>)
}

/** Returns a copy of a conversation for the phone's storage, without the draft, which is stored separately. */
export function getSaveInfo(conversation: Conversation): Conversation {
  return { ...conversation, _draft: undefined }
}
