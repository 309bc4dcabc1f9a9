import type { ActivityInfo } from '../../src/api/dynamic.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { commentsOf } from './comments.ts'
import { addKind } from './items.ts'
import { likes } from './marks.ts'
import { topicNames, topicsNamed } from './topics.ts'
import { authorOf } from './users.ts'

/** The `businessType` of activities. Likes and comments store it together with the id of the activity. */
export const activityType = '9'

export interface Activity {
  activityId: string
  /** The organiser. */
  userId: string
  title: string
  content: string
  coverImage: string
  topicIds: string[]
  addr: string
  /** Unix time in seconds. */
  createDate: number
}

interface Guest {
  activityId: string
  userId: string
}

export const activities = table<Activity>('activity', (activity) => activity.activityId)
export const guests = table<Guest>('activityGuest', (guest) => `${guest.activityId} ${guest.userId}`)

export function activityInfoOf(activity: Readonly<Activity>, visitorId?: string): ActivityInfo {
  const { activityId, title, content, coverImage, topicIds, addr, createDate } = activity
  const { userId, userName, avatarUrl } = authorOf(activity.userId)
  return {
    activityId,
    title,
    content,
    coverImage,
    topicInfos: topicsNamed(topicIds),
    topicNames: topicNames(topicIds),
    createDate: timeText(createDate),
    addr,
    commentCount: commentsOf(activityType, activityId).length,
    isJoin: guests.get(`${activityId} ${visitorId}`) ? '1' : '0',
    user: { userId, userName },
    userId,
    userName,
    avatarUrl,
    isPraise: likes.has(visitorId, activityType, activityId) ? 1 : 0,
    praiseCount: likes.of(activityType, activityId).length,
  }
}

addKind(activityType, (id) => {
  const activity = activities.get(id)
  return activity && { userId: activity.userId, coverImage: activity.coverImage, coverText: activity.title, ext: {}, isVisible: true }
})
