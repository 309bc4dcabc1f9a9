import type { BizType } from './conversationType'
import { change, post, rows } from './imAjax'
import { extrasIn, type MsgType } from './imMessage'
import { parsed, type Flag, type Paging } from './records'

/** The server's record of a user's chat with another user or in a group. */
export interface ImSession {
  id: string
  /** The id of the other user or of the group. */
  toBizId: string
  toBizType: BizType
  avatarUrl: string
  userName: string
  unreadCount: number
  lastMsgContent: string
  /** In milliseconds. */
  lastMsgDate?: number
  isTop: Flag
  isDisturb: Flag
  /** The id of the first unread message that mentions the user or everybody. `atMsgAll` is "true" if the message mentions everybody. */
  atMsgId?: string
  atMsgAll?: string
  /** The user's own name for the chat. Some servers send `remarks`, others send `userNote`. */
  remarks?: string
  userNote?: string
  /** The time up to which the user has deleted all messages, in milliseconds. */
  delMsgTime?: number
}

/** A message as returned by the search of the chat history. */
export interface SentLog {
  id: string
  userId: string
  userName: string
  avatarUrl: string
  msgType: MsgType
  content: string
  /** The `extras` of the message as JSON text, or empty. */
  extras?: string
  createTime: number
}

export type ImMessageLog = Omit<SentLog, 'extras'> & { extras: object }

/** Returns the end time for a search "until now". It is one day ahead. Otherwise the newest messages would be missing if the phone's clock is slow. */
export const untilNow = () => Date.now() + 24 * 3600_000

interface HistorySearch extends Paging {
  id: string
  chatType: BizType
  msgType?: MsgType
  keyword?: string
  startTime?: number
  endTime?: number
  order?: 'asc' | 'desc'
}

/** Returns the user's chats, newest first. To load older chats, pass the `lastMsgDate` of the last loaded chat as `startTime`. */
export const fetchMyList = ({ startTime, pageSize = 10 }: { startTime?: number; pageSize?: number } = {}) =>
  rows<ImSession>('/imSession/myList', { startTime: startTime ?? '', pageSize }, { unreadCount: 0 })
/** Returns the chat with another user, or undefined if the server's chat list doesn't contain it. */
export const fetchOneByUser = (id: string) => post<ImSession | undefined>('/imSession/byUserIdDetail', { id }, { unreadCount: 0 })
export const fetchOneByGroup = (id: string) => post<ImSession | undefined>('/imSession/byGroupIdDetail', { id }, { unreadCount: 0 })
/** Marks all messages of a chat as read. */
export const activeByTo = (toId: string, toObj: BizType) => post('/imSession/openSession', { toId, toObj })
export const setTop = ({ id, status = false }: { id: string; status?: boolean }) => change('/imSession/top', { id, status: Number(status) })
export const setSilent = ({ id, status = false }: { id: string; status?: boolean }) => change('/imSession/noDisturb', { id, status: Number(status) })
export const removeSession = (toId: string, toObj: BizType) => change('/imSession/byObjDel', { toId, toObj })
/** The functions that save on the server whether a chat is muted or pinned, by the field of `Conversation` with this setting. */
export const chatSwitches = { isMute: setSilent, isTop: setTop }
/** Deletes all messages of a chat, but only for this user. Returns the time up to which messages were deleted, in milliseconds. */
export const clearHistory = (toId: string, toObj: BizType) => change<number>('/imSession/cleanMsg', { toId, toObj }, Number)
export const deleteMsg = ({ msgId, to, chatType }: { msgId: string; to: string; chatType: BizType }) =>
  post('/imMessageLog/del', { messageId: msgId, toBizId: to, toBizType: chatType })
export const modifyRemark = ({ id, type, remark }: { id: string; type: BizType; remark: string }) =>
  change('/imSession/upUserNote', { toBizId: id, toBizType: type, name: remark })

export const searchHistory = async ({ id, chatType, msgType, keyword, startTime, endTime, order = 'desc', pageNo = 1, pageSize = 10 }: HistorySearch): Promise<ImMessageLog[]> => {
  const logs = await rows<SentLog>('/imMessageLog/search', { toBizId: id, toBizType: chatType, msgType, keyword, startTime, endTime, pageNo, pageSize, order })
  return logs.map((log) => ({ ...log, extras: extrasIn(parsed(log.extras)) }))
}
