import type { CannedSummary, CanUpdateLog } from '../../../src/api/tin.ts'
import { page, type Family } from '../../family.ts'
import { canLinesOf, type CanLine } from '../../records/cans.ts'
import { now, timeText } from '../../times.ts'

const day = 24 * 60 * 60

export default {
  getCannedSummary({ userId }): CannedSummary {
    const lines = linesOf(userId)
    const earned = lines.filter(({ grams }) => grams > 0)
    /** Returns the grams earned on a day ("2024-05-31") or in a month ("2024-05"). */
    const earnedOn = (date: string): number => sumOf(earned.filter(({ createDate }) => timeText(createDate).startsWith(date)))
    return {
      totalCount: sumOf(earned),
      expendCount: sumOf(lines.filter(({ grams }) => grams < 0)),
      yesterdayCount: earnedOn(timeText(now() - day).slice(0, 10)),
      lastMonthCount: earnedOn(timeText().slice(0, 7)),
    }
  },

  updateLogList({ input, userId }): CanUpdateLog[] {
    const isEarned = input.text('type', '1') === '1'
    const lines = linesOf(userId).filter(({ grams }) => grams > 0 === isEarned)
    return page(lines.toReversed(), input).map(({ id, remark, grams, createDate }) => ({ id, remark, updateValue: Math.abs(grams), createDate: timeText(createDate) }))
  },
} satisfies Family

/** Returns all changes of a user's cans, the oldest first. */
function linesOf(userId: string): Readonly<CanLine>[] {
  return canLinesOf(userId).toSorted((one, other) => one.createDate - other.createDate)
}

function sumOf(lines: readonly CanLine[]): number {
  return lines.reduce((sum, { grams }) => sum + Math.abs(grams), 0)
}
