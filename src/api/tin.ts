import { post, rows } from './mainAjax'
import { withIds } from './records'

/** The totals of a user's cans, in grams. The balance is `totalCount` minus `expendCount`. */
export interface CannedSummary {
  totalCount: number
  expendCount: number
  yesterdayCount: number
  /** The cans earned in the current month, despite the name. */
  lastMonthCount: number
}

export interface CanUpdateLog {
  id: string
  remark: string
  /** In grams. Positive for spent cans, too. */
  updateValue: number
  createDate: string
}

export const getCannedSummary = () => post<CannedSummary>('/canUpdateLog/getCannedSummary', {}, { totalCount: 0, expendCount: 0, yesterdayCount: 0, lastMonthCount: 0 })
/** Returns the cans that the user has earned (`type` 1) or spent (2). */
export const updateLogList = async ({ pageNo = 1, type = 1, userId }: { pageNo?: number; type?: 1 | 2; userId: string }) =>
  withIds(await rows<CanUpdateLog>('/canUpdateLog/updateLogList', { pageNo, type, userId }), pageNo)
