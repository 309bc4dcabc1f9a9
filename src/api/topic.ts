import { loadOnce } from '@/utils/loadOnce'
import { locked } from '@/utils/locked'
import { change, get, post, rows } from './mainAjax'
import type { Paging } from './records'

export interface TopicInfo {
  topicId: string
  topicName: string
}

/** A topic as lists and its own page show it. */
export interface TopicRow extends TopicInfo {
  coverImage: string
  brief: string
  /** The posts and articles that carry it. */
  citeCount: number
  /** Pictures of these; recommended topics alone have some. */
  imageList: string[]
  /** The asking user's membership, empty when none; known to its own page alone. */
  id?: string
}

/** A category of topics and circles. */
export interface TopicGroup {
  id: string
  name: string
  coverImg: string
}

type NewTopic = Pick<TopicInfo, 'topicName'> & Partial<Pick<TopicRow, 'topicId' | 'coverImage' | 'brief'>>

const blank = { coverImage: '', brief: '', citeCount: 0, imageList: [] }

export const topicGroups = loadOnce(() => getCategory({ pageSize: 99 }))
export const getCategory = ({ pageNo = 1, pageSize = 999 }: Paging = {}) => rows<TopicGroup>('/topicGroup/selctList', { pageNo, pageSize })

/** The hot topics. */
export const topHotList = ({ pageSize = 10, pageNo = 1 }: Paging = {}) => rows<TopicRow>('/topicInfo/recList', { pageNo, pageSize }, blank)
export const topHotList1 = ({ pageSize = 10, pageNo = 1 }: Paging = {}) => rows<TopicRow>('/topicInfo/topHotList', { pageNo, pageSize }, blank)
export const recommendList = (pageNo = 1) => rows<TopicRow>('/topicInfo/recommendList', { pageNo }, blank)
export const allList = () => rows<TopicInfo>('/topicInfo/alllist')
export const list = async ({ pageNo = 1, order = 'DESC', sort, pageSize = 10, topicName }: Paging & { order?: string; sort?: string; topicName?: string } = {}) =>
  (await post<{ list: TopicRow[] }>('/topicInfo/list', { pageNo, order, sort, pageSize, topicName }, { list: [blank] })).list
export const myCreateTopics = ({ pageSize = 10, pageNo = 1 }: Paging = {}) => rows<TopicInfo>('/topicInfo/myCreate', { pageNo, pageSize })
export const topicsByGroup = ({ id, pageSize = 10, pageNo = 1 }: Paging & { id: string }) =>
  rows<TopicInfo>('/topicInfo/getGroupIdList', { id, pageNo, pageSize })
export const searchTopics = ({ keyWords, pageSize = 10, pageNo = 1 }: Paging & { keyWords: string }) =>
  rows<TopicInfo>('/topicInfo/search', { keyWords, pageNo, pageSize })
/** The topics of what somebody has published. */
export const userUseList = ({ id }: { id: string }) => rows<TopicInfo>('/topicInfo/userUseList', { id })
/** The topics that a user joined. */
export const getJoinList = ({ pageNo = 1, id }: { id: string; pageNo?: number }) => rows<TopicRow>('/topicInfo/userJoinTopicList', { id, pageNo }, blank)
/** A topic, and whether this user joined it. */
export const getUserById = ({ userId = '', topicId }: { userId?: string; topicId: string }) =>
  get<TopicRow | undefined>('/topicInfo/getUserById', { topicId, userId }, blank)

export const createTopic = ({ topicId, topicName, coverImage, brief }: NewTopic) =>
  change<TopicInfo>('/topicInfo/add', { topicId, topicName, coverImage, brief })
export const createTopicDraft = ({ topicId, topicName, coverImage, brief }: NewTopic) =>
  post('/topicInfo/addDraft', { topicId, topicName, coverImage, brief })
export const getDraftByUser = () => post<NewTopic | undefined>('/topicInfo/getDraftByUser')

/** Gives the new membership's id. */
export const joinTopic = locked((topicId: string) => change<{ id: string }>('/topicInfo/joinTopicV2', { id: topicId }))
export const cancelJoinTopic = locked(({ id, topicId }: { id: string; topicId: string }) => change('/topicInfo/cancelJoinTopicV2', { id, topicId }))
