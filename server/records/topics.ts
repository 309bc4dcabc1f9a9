import { table } from '../tables.ts'

export interface Topic {
  topicId: string
  topicName: string
  coverImage: string
  brief: string
  /** The category of the topic: the id of a `TopicGroup`, or empty. */
  groupId: string
  /** The user who created the topic. */
  userId: string
}

export interface TopicGroup {
  id: string
  name: string
  coverImg: string
}

/** A user's membership of a topic. */
export interface TopicJoin {
  id: string
  topicId: string
  userId: string
}

export const topicJoins = table<TopicJoin>('topicJoin', (join) => join.id)
export const topics = table<Topic>('topic', (topic) => topic.topicId)
export const topicGroups = table<TopicGroup>('topicGroup', (group) => group.id)

export function topicsNamed(ids: readonly string[]): { topicId: string; topicName: string }[] {
  return ids.flatMap((id) => topics.get(id) ?? []).map(({ topicId, topicName }) => ({ topicId, topicName }))
}

export function topicNames(ids: readonly string[]): string {
  return topicsNamed(ids).map((topic) => topic.topicName).join(' ')
}
