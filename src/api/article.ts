import { locked } from '@/utils/locked'
import type { Blank } from './filled'
import { change, get, post, rows } from './mainAjax'
import { noticingDeletion } from './noticingDeletion'
import type { Flag, Paging } from './records'
import type { TopicInfo } from './topic'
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
  /** The original author of a reposted article. `sourceUrl` is the URL of the original. Both fields are empty for all other articles. */
  author: string
  sourceUrl: string
  /** The review state: "0" rejected, "1" passed, "2" or "3" under review. */
  isCheck: string
  isPraise: Flag
  praiseCount: number
  commentCount: number
  visitCount: number
  isTop: Flag
}

/** An article as the editor sends it. */
export interface WrittenArticle {
  title: string
  /** The size is missing if the author edits an article and keeps its picture. */
  coverImage: { mediaUrl: string; width?: number; height?: number }
  /** HTML. */
  content: string
  /** Topic ids. */
  topic: string[]
}

/** An article as loaded into the editor. */
export interface EditedArticle {
  title: string
  coverImage: string
  /** HTML. */
  content: string
  topicInfoList: TopicInfo[]
}

export const blankArticle: Blank<ArticleInfo> = { praiseCount: 0, commentCount: 0, visitCount: 0 }

export const getById = (id: string) => noticingDeletion('remove_article', id, get<ArticleInfo>('/articleInfo/getById', { id }, blankArticle))
/** Adds 1 to the article's views. */
export const viewAdd = (id: string) => post('/articleInfo/viewAddV2', { id })
export const list = ({ order = 'DESC', sort = 'weight', pageNo = 1, pageSize = 10 }: Paging & { order?: string; sort?: string } = {}) =>
  rows<ArticleInfo>('/articleInfo/list', { order, sort, pageNo, pageSize }, blankArticle)
export const topicList = ({ topicId, pageNo = 1 }: { topicId: string; pageNo?: number }) =>
  rows<ArticleInfo>('/articleInfo/topicList', { pageNo, topicId }, blankArticle)
export const getListByUserId = ({ userId, pageNo = 1, pageSize = 10 }: Paging & { userId: string }) =>
  rows<ArticleInfo>('/articleInfo/userList', { userId, pageNo, pageSize }, blankArticle)
export const add = locked((article: WrittenArticle & { circleId: string; moduleId: string }) => change('/articleInfo/add', article))
export const getByIdInfo = (id: string) => get<EditedArticle>('/articleInfo/getByIdInfo', { id }, { topicInfoList: [] })
export const update = (article: WrittenArticle & { articleId: string }) => change('/articleInfo/update', article)
export const remove = locked((ids: string | string[]) => change('/articleInfo/delete', { ids }))
