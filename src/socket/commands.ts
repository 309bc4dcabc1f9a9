import { shallowReactive } from 'vue'
import { ConversationType } from '@/api/conversationType'
import { extrasIn, type Dictate, type DictateExtras, type DictateType, type ImMessage, type MessageExtras, type MsgType, type ReadReceipt } from '@/api/imMessage'
import { isRecord } from '@/api/records'
import { guid } from '@/utils/guid'
import { tidied } from '@/utils/tidied'

/** The command numbers of the frames that the app sends (`reqCmdTypes`) and receives (`resCmdTypes`). */
export const reqCmdTypes = { heart: 13, logout: 14, records: 19, read: 24 } as const
export const resCmdTypes = { login: 6, chat: 11, heart: 13, logout: 14, records: 20, penetrate: 22, read: 25 } as const
export const loginCodes = { done: 10007, refused: 10008 } as const

export interface Frame<Data = unknown> {
  command: number
  code: number
  msg: string
  data: Data
}

/** The messages of each chat, newest first, by the id of the other user or of the group. `messageIn` parses each message. */
export interface History {
  friends?: Record<string, unknown[] | undefined>
  groups?: Record<string, unknown[] | undefined>
}

/** The requested part of a chat. `beginTime` and `endTime` are in milliseconds. Messages from exactly these times are included. */
export interface HistoryWish {
  fromUserId?: string
  groupId?: string
  count?: number
  beginTime?: number
  endTime?: number
}

/** The receiver: one user (`to`) or a group. */
export interface Address {
  to?: string
  groupId?: string
  chatType?: ConversationType
}

export interface MessageDraft<Type extends MsgType = MsgType> extends Address {
  msgType: Type
  content: string
  extras?: MessageExtras[Type]
}

export interface DictateDraft<Type extends DictateType = DictateType> extends Address {
  msgType: Type
  content: string
  extras?: DictateExtras[Type]
}

/** Creates a message with a new id. If the message is sent twice, the server recognizes the id and stores it only once. */
export function chatMsg<Type extends MsgType>(from: string, draft: MessageDraft<Type>): ImMessage<Type> {
  return shallowReactive({ ...stamped(from, draft), cmd: resCmdTypes.chat }) as unknown as ImMessage<Type>
}

export function penetrate(from: string, draft: DictateDraft): Dictate {
  return { ...stamped(from, draft), cmd: resCmdTypes.penetrate } as Dictate
}

function stamped(from: string, { to, groupId, msgType, content, extras = {}, chatType = ConversationType.Single }: MessageDraft | DictateDraft) {
  return { id: guid(), from, to, groupId, createTime: Date.now(), chatType, msgType, content, extras }
}

const recordIn = (data: unknown) => (isRecord(data) ? tidied(data) : undefined)

/** Parses a message from the server. Returns undefined if it has no id or no valid time. */
export function messageIn(data: unknown): ImMessage | undefined {
  const row = recordIn(data)
  if (!row?.id || !(Number(row.createTime) > 0)) return
  const content = typeof row.content === 'string' ? row.content : ''
  return { ...row, content, extras: extrasIn(row.extras) } as unknown as ImMessage
}

export function dictateIn(data: unknown): Dictate | undefined {
  const row = recordIn(data)
  return row && ({ ...row, extras: extrasIn(row.extras) } as unknown as Dictate)
}

export const receiptIn = (data: unknown) => recordIn(data) as ReadReceipt | undefined

export const heartbeat = () => ({ cmd: reqCmdTypes.heart, hbbyte: -127 })
export const logout = (userId: string) => ({ cmd: reqCmdTypes.logout, userId })
export const history = (userId: string, { count = 10, ...wish }: HistoryWish) => ({ cmd: reqCmdTypes.records, userId, offset: 0, count, type: 1, ...wish })

export function read(userId: string, { id, chatType, groupId, from, createTime }: ImMessage) {
  const toObjId = chatType === ConversationType.Group ? groupId : from
  return { id: guid(), cmd: reqCmdTypes.read, userId, toObjId, toObjType: chatType, msgId: id, msgTime: createTime }
}
