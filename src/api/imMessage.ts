import type { BizType, ConversationType } from './conversationType'
import type { UserFace } from './face'
import { post } from './imAjax'
import { isRecord, type Mention } from './records'

/**
 * The types of chat messages. SEAT is a location, FACE a sticker, INFORM an event such as a new group member, and NOTE a post. An open
 * chat doesn't show messages of the types RED and FILE.
 */
export const msgTypes = {
  TEXT: 0, IMG: 1, AUDIO: 2, VIDEO: 3, CALL: 5, SEAT: 6, RED: 7, FACE: 8, RECALL: 9,
  NOTICE: 10, CARD: 11, FILE: 12, INFORM: 13, NOTE: 14, ARTICLE: 15,
} as const
export type MsgType = keyof MessageExtras

/** The types of signals ("dictates"). Signals are sent like messages, but chats don't show them. */
export const dictateTypes = {
  call: 100, rejectCall: 101, busy: 102, cancelCall: 103, timeoutCall: 104,
  readConv: 200, delMsg: 500, upMsgCount: 900,
} as const
export type DictateType = (typeof dictateTypes)[keyof typeof dictateTypes]

/**
 * The data in `extras`, by the type of the message (see `msgTypes`). The previews in the chat list and in notifications show the `content`
 * of the message instead, for example its text or "[图片]".
 */
export interface MessageExtras {
  /** `at` is only used in groups. It contains the ids of the mentioned members, joined by ",". The id "all" means everybody. */
  0: { at?: string }
  1: { imgUrl: string; width: number; height: number }
  /** `duration` in milliseconds. */
  2: { voiceUrl: string; duration: number }
  /** `duration` in seconds, `size` in bytes. */
  3: { videoUrl: string; thumb: string; width: number; height: number; duration: number; size: number }
  /** `duration` of the connected call in seconds. */
  5: { type: 'voice' | 'video'; duration: number }
  6: { name: string; longitude: number; latitude: number; address: string }
  7: object
  8: UserFace
  9: { recallId: string }
  10: { id: string; title: string; content: string }
  11: GroupCard | UserCard
  12: object
  /** The sentence to show. It contains each user's name as `<span user="id">name</span>`. */
  13: { rich: string }
  /** A post. `mediaType` "3" means a post with a video. In `content`, `<u>` is around mentions and `<e>` around emoji. */
  14: { id: string; coverImage: string; content: string; mention: Mention[]; mediaType: string; userId: string; userName: string; avatarUrl: string }
  15: object
}

/** Returns the `extras` of a received message or signal, or {} if they are invalid. A `type` such as "2" is converted to a number. */
export function extrasIn(extras: unknown): object {
  if (!isRecord(extras)) return {}
  return Number(extras.type) ? { ...extras, type: Number(extras.type) } : extras
}

export interface GroupCard {
  type: typeof ConversationType.Group
  id: string
  avatar: string
  name: string
  /** The number of members. Some cards don't contain it. */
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

/** A message as the server stores it. */
export interface SentMessage<Type extends MsgType = MsgType> {
  id: string
  from: string
  /** The receiver, only in one-to-one chats. */
  to?: string
  /** Only in group chats. */
  groupId?: string
  cmd: 11
  chatType: ConversationType
  msgType: Type
  content: string
  extras: MessageExtras[Type]
  readBody?: ReadBody
  /** In milliseconds. */
  createTime: number
}

/** The fields that the app adds to a message. They aren't sent to the server. */
export interface LocalFields {
  /** The avatar and the name of the sender. */
  avatar?: string
  nick?: string
  status?: 'loading' | 'success' | 'error'
  /** The reason if the message couldn't be sent. */
  errMsg?: string
  /** The path of the picture, video or recording on this phone. `localThumb` is the path of the video's cover picture. */
  localUrl?: string
  localThumb?: string
  /** The progress of the upload in percent. */
  progress?: number
  /** True after the message was sent or has failed. Before that, `createTime` isn't used for sorting. */
  isPlaced?: boolean
  /** True if `createTime` is an estimate, because the server hasn't sent the time. */
  isGuessed?: boolean
}

/** A message of any type. After a check of `msgType`, the compiler knows the type of `extras`. */
export type ImMessage<Type extends MsgType = MsgType> = { [Each in Type]: SentMessage<Each> & LocalFields }[Type]

/** The voice or video call that a signal is about. `from` is the caller, and `roomId` is the id of the call. */
export interface CallOffer {
  roomId: string
  from: { userId: string; userName: string; avatarUrl: string }
  isAudio: boolean
}

export interface DictateExtras {
  100: CallOffer
  /** The phone that rejects a call doesn't send the `roomId`. The server adds it if the caller was offline and gets the signal later. */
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

/** Tells the author that another user has read the message. */
export interface ReadReceipt {
  toObjType: ConversationType
  /** The id of the group. In a chat with one other user, the id of the message's author. */
  toObjId: string
  /** The user who has read the message. */
  userId: string
  msgId: string
}

/** Returns the fields that are sent to the server. The `LocalFields` stay on this phone, and the server sets the time of the message. */
export function msgFilter({ id, from, to, cmd, chatType, msgType, content, groupId, extras, readBody }: ImMessage) {
  return { id, from, to, cmd, chatType, msgType, content, groupId, extras, readBody }
}

/** One of the chats that a message is forwarded to. */
export interface RelayItem {
  /** The id of the copy that this chat gets: a new UUID. */
  msgId: string
  toBizId: string
  toBizType: BizType
  readBody: ReadBody
}

type Relay = Pick<SentMessage, 'msgType' | 'content' | 'extras'> & { relayList: RelayItem[] }
export type SendBody = ReturnType<typeof msgFilter> | Dictate

export const sendMsg = (body: SendBody) => post('/im/message/send', body)
/** Forwards a message to several chats. Each chat gets a copy with its own id. */
export const relayMsg = ({ msgType, content, extras, relayList }: Relay) => post('/im/relay', { msgType, content, extras, relayList })
