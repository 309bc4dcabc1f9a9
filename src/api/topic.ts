import { post, rows } from './mainAjax'
import type { Paging } from './records'

export interface TopicInfo {
  topicId: string
  topicName: string
}

/** A category of topics. */
export interface TopicGroup {
  id: string
  name: string
  coverImg: string
}

let groups: Promise<TopicGroup[]> | undefined
/** They hardly change: the first answer holds until the app ends. */
export function topicGroups(): Promise<TopicGroup[]> {
  groups ??= rows<TopicGroup>('/topicGroup/selctList', { pageNo: 1, pageSize: 99 }).catch((error: unknown) => {
    groups = undefined
    throw error
  })
  return groups
}

export const myCreateTopics = (paging: Paging) => rows<TopicInfo>('/topicInfo/myCreate', paging)
export const topHotList = (paging: Paging) => rows<TopicInfo>('/topicInfo/recList', paging)
export const topicsByGroup = (group: Paging & { id: string }) => rows<TopicInfo>('/topicInfo/getGroupIdList', group)
export const searchTopics = (search: Paging & { keyWords: string }) => rows<TopicInfo>('/topicInfo/search', search)
export const createTopic = (topic: { topicName: string; coverImage?: string; brief?: string }) => post<TopicInfo>('/topicInfo/add', topic)
