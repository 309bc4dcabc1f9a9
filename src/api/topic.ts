import { loadOnce } from '@/utils/loadOnce'
import { locked } from '@/utils/locked'
import { change, get, post, rows } from './mainAjax'
import type { Paging } from './records'

export interface TopicInfo {
  topicId: string
  topicName: string
}

/** A topic as shown in lists and on its own page. */
export interface TopicRow extends TopicInfo {
  coverImage: string
  brief: string
  /** The number of posts and articles with this topic. */
  citeCount: number
  /** Pictures from posts with this topic. Only `recommendList` returns pictures. */
  imageList: string[]
  /** The id of the viewer's membership. Empty if the viewer hasn't joined the topic. Only `getUserById` returns it. */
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
/** Returns the topics of a user's posts and articles. */
export const userUseList = ({ id }: { id: string }) => rows<TopicInfo>('/topicInfo/userUseList', { id })
/** Returns the topics that a user has joined. */
export const getJoinList = ({ pageNo = 1, id }: { id: string; pageNo?: number }) => rows<TopicRow>('/topicInfo/userJoinTopicList', { id, pageNo }, blank)
/** Returns a topic. If the user has joined it, `id` is the id of the membership. */
export const getUserById = ({ userId = '', topicId }: { userId?: string; topicId: string }) =>
  get<TopicRow | undefined>('/topicInfo/getUserById', { topicId, userId }, blank)

export const createTopic = ({ topicId, topicName, coverImage, brief }: NewTopic) =>
  change<TopicInfo>('/topicInfo/add', { topicId, topicName, coverImage, brief })
export const createTopicDraft = ({ topicId, topicName, coverImage, brief }: NewTopic) =>
  post('/topicInfo/addDraft', { topicId, topicName, coverImage, brief })
export const getDraftByUser = () => post<NewTopic | undefined>('/topicInfo/getDraftByUser')

/** Joins a topic. Returns the id of the membership, which `cancelJoinTopic` needs. */
export const joinTopic = locked((topicId: string) => change<{ id: string }>('/topicInfo/joinTopicV2', { id: topicId }))
export const cancelJoinTopic = locked(({ id, topicId }: { id: string; topicId: string }) => change('/topicInfo/cancelJoinTopicV2', { id, topicId }))
