import type { MessageDraft } from '@/IM/commands'
import type { BizType } from '@/IM/conversationType'
import type { Dictate, msgFilter, ReadBody } from '@/IM/types'
import { post } from './imAjax'

/** One of the chats that a message is forwarded to. */
export interface RelayItem {
  /** A new UUID. */
  msgId: string
  toBizId: string
  toBizType: BizType
  readBody: ReadBody
}

type Relay = Pick<MessageDraft, 'msgType' | 'content' | 'extras'> & { relayList: RelayItem[] }
export type SendBody = ReturnType<typeof msgFilter> | Dictate

export const sendMsg = (body: SendBody) => post('/im/message/send', body)
/** Each chat gets the message of its own. */
export const relayMsg = ({ msgType, content, extras, relayList }: Relay) => post('/im/relay', { msgType, content, extras, relayList })

