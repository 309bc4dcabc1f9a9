import type { ActivityInfo } from '../../../src/api/dynamic.ts'
import { page, refuse, type Family, type Input } from '../../family.ts'
import { activities, activityInfoOf, guests, type Activity } from '../../records/activities.ts'

export default {
  getById: ({ input, visitorId }): ActivityInfo => activityInfoOf(activityOf(input, 'id'), visitorId),
  list: ({ input, visitorId }): ActivityInfo[] => page(activities.all().toReversed(), input).map((activity) => activityInfoOf(activity, visitorId)),
  /** Returns the activities that a user organises or has joined, the latest first. */
  'list/user'({ input, visitorId }): ActivityInfo[] {
    const userId = input.text('userId')
    const own = activities.all().filter((activity) => activity.userId === userId || guests.get(`${activity.activityId} ${userId}`)).reverse()
    return page(own, input).map((activity) => activityInfoOf(activity, visitorId))
  },

  joinActivity({ input, userId }): void {
    guests.put({ activityId: activityOf(input, 'activityId').activityId, userId })
  },
  quitActivity: ({ input, userId }): void => guests.remove(`${activityOf(input, 'activityId').activityId} ${userId}`),
} satisfies Family

function activityOf(input: Input, field: string): Readonly<Activity> {
  return activities.get(input.text(field)) ?? refuse('该活动已结束')
}
