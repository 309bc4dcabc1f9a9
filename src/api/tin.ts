import { post, rows } from './mainAjax'
import { withIds } from './records'

/** A user's cans, in grams: all that ever came and went. */
export interface CannedSummary {
  totalCount: number
  expendCount: number
  yesterdayCount: number
  /** Of this month. */
  lastMonthCount: number
}

export interface CanUpdateLog {
  id: string
  remark: string
  /** Without a sign; the list tells whether they came or went. */
  updateValue: number
  createDate: string
}

export const getCannedSummary = () => post<CannedSummary>('/canUpdateLog/getCannedSummary', {}, { totalCount: 0, expendCount: 0, yesterdayCount: 0, lastMonthCount: 0 })
/** What was earned (type 1) or spent (2). */
export const updateLogList = async ({ pageNo = 1, type = 1, userId }: { pageNo?: number; type?: 1 | 2; userId: string }) =>
  withIds(await rows<CanUpdateLog>('/canUpdateLog/updateLogList', { pageNo, type, userId }), pageNo)
