import { locked } from '@/utils/locked'
import { get, post, rows } from './mainAjax'
import type { Flag, Paging } from './records'
import type { UserRow } from './user'

export interface ArticleInfo extends UserRow {
  articleId: string
  pendent: string
  approve: Flag
  title: string
  summary: string
  coverImage: string
  /** HTML. */
  content: string
  /** The writer of a reposted article, with its address; empty for the user's own. */
  author: string
  sourceUrl: string
  /** One of `trialEnum`. */
  isCheck: string
  isPraise: Flag
  praiseCount: number
  commentCount: number
  visitCount: number
  isTop: Flag
}

export interface ArticleDraft {
  title: string
  coverImage: { mediaUrl: string; width: number; height: number }
  /** HTML. */
  content: string
  circleId?: string
  moduleId?: string
  /** Topic ids. */
  topic?: string[]
}

export const getById = (id: string) => get<ArticleInfo>('/articleInfo/getById', { id })
/** Counts one view. */
export const viewAdd = (id: string) => post('/articleInfo/viewAddV2', { id })
export const list = ({ order = 'DESC', sort = 'weight', pageNo = 1, pageSize = 10 }: Paging & { order?: string; sort?: string } = {}) =>
  rows<ArticleInfo>('/articleInfo/list', { order, sort, pageNo, pageSize })
export const topicList = ({ topicId, pageNo = 1 }: { topicId: string; pageNo?: number }) =>
  rows<ArticleInfo>('/articleInfo/topicList', { pageNo, topicId })
export const getListByUserId = ({ userId, pageNo = 1, pageSize = 10 }: Paging & { userId: string }) =>
  rows<ArticleInfo>('/articleInfo/userList', { userId, pageNo, pageSize })
export const add = locked((draft: ArticleDraft) => post('/articleInfo/add', draft))
export const remove = locked((ids: string | string[]) => post('/articleInfo/delete', { ids }))
