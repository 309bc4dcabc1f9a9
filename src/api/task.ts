import { locked } from '@/utils/locked'
import { change, post, rows } from './mainAjax'
import { toCount } from './records'

/** The days of this week, Monday first, and what signing in gives on each. */
export interface SignWeek {
  /** Days signed in a row. */
  evenDay: number
  isSign?: boolean
  date: SignDay[]
}

interface SignDay {
  /** Grams of cans. */
  signReward: number
  signStatus: boolean
}

/** Something to do for cans. */
export interface TaskInfo {
  id: string
  /** Each day anew, or ("tiem") for some time only. */
  type: 'day' | 'tiem'
  name: string
  desc: string
  iconUrl: string
  progress: number
  targetNum: number
  /** Whether the reward was collected. */
  confirm: boolean
  /** Where it is done. */
  href: string
}

export const signReward = () => post<SignWeek>('/userSignRecord/mySignReward', {}, { date: [] })
export const myTask = () => rows<TaskInfo>('/taskInfo/myTask')
/** Gives the grams of cans that were earned. */
export const receive = locked(async (id: string) => toCount(await change('/taskInfo/receive', { id })))
