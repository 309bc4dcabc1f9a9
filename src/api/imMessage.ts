import type { BizType, ConversationType } from './conversationType'
import type { UserFace } from './face'
import { post } from './imAjax'
import { isRecord, type Mention } from './records'

/** What travels in a chat: messages of so many kinds, and signals ("dictates") that nobody sees. */
export const msgTypes = {
  TEXT: 0, IMG: 1, AUDIO: 2, VIDEO: 3, CALL: 5, SEAT: 6, RED: 7, FACE: 8, RECALL: 9,
  NOTICE: 10, CARD: 11, FILE: 12, INFORM: 13, NOTE: 14, ARTICLE: 15,
} as const
export type MsgType = keyof MessageExtras

export const dictateTypes = {
  call: 100, rejectCall: 101, busy: 102, cancelCall: 103, timeoutCall: 104,
  readConv: 200, delMsg: 500, upMsgCount: 900,
} as const
export type DictateType = (typeof dictateTypes)[keyof typeof dictateTypes]

/** What a message of each kind carries. Its `content` is what lists and notifications show of it: a text, or "[图片]". */
export interface MessageExtras {
  /** Ids of the mentioned members, joined by ","; "all" stands for everybody. Only in groups. */
  0: { at?: string }
  1: { imgUrl: string; width: number; height: number }
  /** Milliseconds. */
  2: { voiceUrl: string; duration: number }
  /** Seconds and bytes. */
  3: { videoUrl: string; thumb: string; width: number; height: number; duration: number; size: number }
  /** Seconds of the connected call. */
  5: { type: 'voice' | 'video'; duration: number }
  6: { name: string; longitude: number; latitude: number; address: string }
  7: object
  8: UserFace
  9: { recallId: string }
  10: { id: string; title: string; content: string }
  11: GroupCard | UserCard
  12: object
  /** The sentence, with each name as `<span user="id">name</span>`. */
  13: { rich: string }
  /** A post; `mediaType` "3" is a video, `content` is content markup. */
  14: { id: string; coverImage: string; content: string; mention: Mention[]; mediaType: string; userId: string; userName: string; avatarUrl: string }
  15: object
}

/** What a message carries, as somebody else's phone has written it. Where its `type` is a kind of chat, that is a number. */
export function extrasIn(extras: unknown): object {
  if (!isRecord(extras)) return {}
  return Number(extras.type) ? { ...extras, type: Number(extras.type) } : extras
}

export interface GroupCard {
  type: typeof ConversationType.Group
  id: string
  avatar: string
  name: string
  /** Missing in an invitation. */
  userCount?: number
}

export interface UserCard {
  type: typeof ConversationType.Single
  id: string
  avatar: string
  name: string
  bgImg: string
  dynamicCount: number
  fansCount: number
  profiles: string
}

export interface ReadBody {
  readCount: number
  unreadCount: number
}

/** A message as the server knows it. */
export interface SentMessage<Type extends MsgType = MsgType> {
  id: string
  from: string
  /** The receiver of a one-to-one message. */
  to?: string
  /** The group of a group message. */
  groupId?: string
  cmd: 11
  chatType: ConversationType
  msgType: Type
  content: string
  extras: MessageExtras[Type]
  readBody?: ReadBody
  /** Milliseconds. */
  createTime: number
}

/** What only this phone knows of a message. */
export interface LocalFields {
  /** The sender's picture and name when it was written. */
  avatar?: string
  nick?: string
  status?: 'loading' | 'success' | 'error'
  /** Why it was not sent. */
  errMsg?: string
  /** The picture, clip or recording, and a video's cover, as files of this phone. */
  localUrl?: string
  localThumb?: string
  /** Of the upload, in percent. */
  progress?: number
  /** The server has given it its time. Until then it stands behind all that have one. */
  isPlaced?: boolean
  /** The server has it, but its time is this phone's guess. */
  isGuessed?: boolean
}

/** One type for each kind, so that a look at `msgType` tells what `extras` holds. */
export type ImMessage<Type extends MsgType = MsgType> = { [Each in Type]: SentMessage<Each> & LocalFields }[Type]

/** Who calls, and into which channel. */
export interface CallOffer {
  roomId: string
  from: { userId: string; userName: string; avatarUrl: string }
  isAudio: boolean
}

export interface DictateExtras {
  100: CallOffer
  /** Only who hears of it late is told which call it was. */
  101: { roomId?: string }
  102: CallOffer
  103: CallOffer
  104: CallOffer
  200: { id: string; type: ConversationType }
  500: { msgId: string }
  900: object
}

type DictateOf<Type extends DictateType> = Omit<SentMessage, 'cmd' | 'msgType' | 'extras' | 'readBody'> & { cmd: 22; msgType: Type; extras: DictateExtras[Type] }
export type Dictate<Type extends DictateType = DictateType> = { [Each in Type]: DictateOf<Each> }[Type]

/** Somebody has read a message. */
export interface ReadReceipt {
  toObjType: ConversationType
  /** The group, or who wrote the message. */
  toObjId: string
  /** The reader. */
  userId: string
  msgId: string
}

/** What is sent of a message: neither its time, which the server gives, nor what only this phone knows. */
export function msgFilter({ id, from, to, cmd, chatType, msgType, content, groupId, extras, readBody }: ImMessage) {
  return { id, from, to, cmd, chatType, msgType, content, groupId, extras, readBody }
}

/** One of the chats that a message is forwarded to. */
export interface RelayItem {
  /** A new UUID. */
  msgId: string
  toBizId: string
  toBizType: BizType
  readBody: ReadBody
}

type Relay = Pick<SentMessage, 'msgType' | 'content' | 'extras'> & { relayList: RelayItem[] }
export type SendBody = ReturnType<typeof msgFilter> | Dictate

export const sendMsg = (body: SendBody) => post('/im/message/send', body)
/** Each chat gets the message of its own. */
export const relayMsg = ({ msgType, content, extras, relayList }: Relay) => post('/im/relay', { msgType, content, extras, relayList })
