import { change, rows } from './imAjax'
import { parsed, type Paging } from './records'

/** The types of items that are saved from chats. */
export const typeEnum = {
  TEXT: '文字', LINK: '链接', IMG: '图片', VIDEO: '视频', FILE: '文件',
  LOCATION: '位置', NOTE: '笔记', CHAT_LOG: '聊天记录',
} as const
type StarType = (typeof typeEnum)[keyof typeof typeEnum]

/** A saved item as servers send it. */
export interface SentStar {
  id: string
  type: StarType
  title?: string
  /** For example, the saved text or the URL of the picture. */
  content: string
  coverImg?: string
  /** The name of the chat from which the item was saved: the name of the other user or of the group. */
  source: string
  /** JSON text of the message's `extras`. */
  ext?: string
}

export type UserImStar = Omit<SentStar, 'ext'> & { ext: object }

export const getStarList = async ({ keyword, type, pageNo = 1, pageSize = 10 }: Paging & { keyword?: string; type?: StarType } = {}): Promise<UserImStar[]> => {
  const stars = await rows<SentStar>('/userImStar/list', { keyword, type, pageNo, pageSize })
  return stars.map((star) => ({ ...star, ext: parsed<object>(star.ext) ?? {} }))
}
export const addStar = ({ type, title, content, coverImg, source, ext }: Omit<SentStar, 'id'>) =>
  change('/userImStar/add', { type, title, content, coverImg, source, ext })
export const removeStar = (ids: string) => change('/userImStar/delete', { ids })
