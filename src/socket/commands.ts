import { shallowReactive } from 'vue'
import { ConversationType } from '@/api/conversationType'
import { extrasIn, type Dictate, type DictateExtras, type DictateType, type ImMessage, type MessageExtras, type MsgType, type ReadReceipt } from '@/api/imMessage'
import { isRecord } from '@/api/records'
import { guid } from '@/utils/guid'
import { tidied } from '@/utils/tidied'

/** The frames of the chat server's socket. */
export const reqCmdTypes = { heart: 13, logout: 14, records: 19, read: 24 } as const
export const resCmdTypes = { login: 6, chat: 11, heart: 13, logout: 14, records: 20, penetrate: 22, read: 25 } as const
export const loginCodes = { done: 10007, refused: 10008 } as const

export interface Frame<Data = unknown> {
  command: number
  code: number
  msg: string
  data: Data
}

/** Messages by the other user's id or the group's, each list newest first. `messageIn` reads them. */
export interface History {
  friends?: Record<string, unknown[] | undefined>
  groups?: Record<string, unknown[] | undefined>
}

/** Which part of a chat is asked for; times in milliseconds, both ends included. */
export interface HistoryWish {
  fromUserId?: string
  groupId?: string
  count?: number
  beginTime?: number
  endTime?: number
}

/** To whom something goes: one user (`to`), or a group. */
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

/** A message has its id from the start: by it the server knows one that is sent again. */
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

/** A message as the server gives it. One that can't be placed is none. */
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
