import { locked } from '@/utils/locked'
import { change, post, rows } from './mainAjax'
import { toCount } from './records'

/** The rewards for the daily check-in in this week. `date` contains the seven days, starting with Monday. */
export interface SignWeek {
  /** The number of days in a row on which the user has checked in. */
  evenDay: number
  isSign?: boolean
  date: SignDay[]
}

interface SignDay {
  /** The reward in grams of cans (the app's reward points). */
  signReward: number
  signStatus: boolean
}

/** A task for which the user gets cans. */
export interface TaskInfo {
  id: string
  /** "day" for a daily task, "tiem" for a task that is available for a limited time. Don't correct "tiem": servers send it like this. */
  type: 'day' | 'tiem'
  name: string
  desc: string
  iconUrl: string
  progress: number
  targetNum: number
  /** True once the reward was collected. */
  confirm: boolean
  /** The address of the page on which the user does the task. */
  href: string
}

export const signReward = () => post<SignWeek>('/userSignRecord/mySignReward', {}, { date: [] })
export const myTask = () => rows<TaskInfo>('/taskInfo/myTask')
/** Collects the reward for a task and returns the amount in grams of cans. */
export const receive = locked(async (id: string) => toCount(await change('/taskInfo/receive', { id })))
