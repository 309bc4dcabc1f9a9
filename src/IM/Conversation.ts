import { shallowReactive } from 'vue'
import { biz2Type, type ConversationType } from '@/api/conversationType'
import type { ImSession } from '@/api/session'
import { isSet, type Mention } from '@/api/records'

/** What was typed in a chat and not sent, with whom it mentions. */
export interface ChatDraft {
  txt: string
  at?: Mention[]
  /** When the text last changed. */
  tiem: number
}

/**
 * One chat as this phone knows it: of one other user, or of a group. There is one object for each, which everybody holds and
 * the store changes in place.
 */
export interface Conversation {
  /** The other user's id, or the group's. */
  id: string
  type: ConversationType
  /** The server's session, empty until it is known. */
  sid: string
  avatar: string
  name: string
  /** The user's own name for the other side; it wins over any other. */
  remarks: string
  unread: number
  lastMessage: string
  lastTime?: number
  isTop: boolean
  /** Neither sound nor notification. */
  isMute: boolean
  /** The first unread message that mentions the user, and whether it mentions everybody. */
  mention: string
  mentionAll: boolean
  /** Up to this time the user has cleared the records. */
  clearTime: number
  /** The time of the latest message that the user has read on this phone. */
  readTime: number
  /** Stored by itself. */
  _draft?: ChatDraft
}

export function createNullConversation(id: string, type: ConversationType): Conversation {
  return shallowReactive({
    id, type, sid: '', avatar: '', name: '', remarks: '', unread: 0, lastMessage: '', lastTime: undefined,
    isTop: false, isMute: false, mention: '', mentionAll: false, clearTime: 0, readTime: 0, _draft: undefined,
  })
}

/** Fills a conversation from the server's session. */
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

/** What is stored of it. */
export function getSaveInfo(conversation: Conversation): Conversation {
  return { ...conversation, _draft: undefined }
}
