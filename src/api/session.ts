import type { BizType } from './conversationType'
import { change, post, rows } from './imAjax'
import { extrasIn, type MsgType } from './imMessage'
import { parsed, type Flag, type Paging } from './records'

/** What the server knows of one user's chat with somebody, or in a group. */
export interface ImSession {
  id: string
  /** The other user, or the group. */
  toBizId: string
  toBizType: BizType
  avatarUrl: string
  userName: string
  unreadCount: number
  lastMsgContent: string
  /** Milliseconds. */
  lastMsgDate?: number
  isTop: Flag
  isDisturb: Flag
  /** The first unread message that mentions the user, and whether it mentions everybody ("true"). */
  atMsgId?: string
  atMsgAll?: string
  /** The user's own name for the other side; servers use either name. */
  remarks?: string
  userNote?: string
  /** Up to this time the user has cleared the records. Milliseconds. */
  delMsgTime?: number
}

/** A message as the search of the records gives it. */
export interface SentLog {
  id: string
  userId: string
  userName: string
  avatarUrl: string
  msgType: MsgType
  content: string
  /** JSON text, or empty. */
  extras?: string
  createTime: number
}

export type ImMessageLog = Omit<SentLog, 'extras'> & { extras: object }

/** The end of what is asked for "until now". The phone's clock says nothing about the server's, so it is a day more. */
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

/** The newest first; the next page starts at the `lastMsgDate` of the last row. */
export const fetchMyList = ({ startTime, pageSize = 10 }: { startTime?: number; pageSize?: number } = {}) =>
  rows<ImSession>('/imSession/myList', { startTime: startTime ?? '', pageSize }, { unreadCount: 0 })
/** Nothing where the user and the other side have no chat yet. */
export const fetchOneByUser = (id: string) => post<ImSession | undefined>('/imSession/byUserIdDetail', { id }, { unreadCount: 0 })
export const fetchOneByGroup = (id: string) => post<ImSession | undefined>('/imSession/byGroupIdDetail', { id }, { unreadCount: 0 })
/** The user looks at the chat: nothing in it is unread any more. */
export const activeByTo = (toId: string, toObj: BizType) => post('/imSession/openSession', { toId, toObj })
export const setTop = ({ id, status = false }: { id: string; status?: boolean }) => change('/imSession/top', { id, status: Number(status) })
export const setSilent = ({ id, status = false }: { id: string; status?: boolean }) => change('/imSession/noDisturb', { id, status: Number(status) })
export const removeSession = (toId: string, toObj: BizType) => change('/imSession/byObjDel', { toId, toObj })
/** What a user settles about a chat, by its field in `Conversation`. */
export const chatSwitches = { isMute: setSilent, isTop: setTop }
/** Gives the time up to which the records are gone for this user. */
export const clearHistory = (toId: string, toObj: BizType) => change<number>('/imSession/cleanMsg', { toId, toObj }, Number)
export const deleteMsg = ({ msgId, to, chatType }: { msgId: string; to: string; chatType: BizType }) =>
  post('/imMessageLog/del', { messageId: msgId, toBizId: to, toBizType: chatType })
export const modifyRemark = ({ id, type, remark }: { id: string; type: BizType; remark: string }) =>
  change('/imSession/upUserNote', { toBizId: id, toBizType: type, name: remark })

export const searchHistory = async ({ id, chatType, msgType, keyword, startTime, endTime, order = 'desc', pageNo = 1, pageSize = 10 }: HistorySearch): Promise<ImMessageLog[]> => {
  const logs = await rows<SentLog>('/imMessageLog/search', { toBizId: id, toBizType: chatType, msgType, keyword, startTime, endTime, pageNo, pageSize, order })
  return logs.map((log) => ({ ...log, extras: extrasIn(parsed(log.extras)) }))
}
