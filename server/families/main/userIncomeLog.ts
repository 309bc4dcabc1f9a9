import type { UserIncomeLog } from '../../../src/api/wallet.ts'
import { page, type Family } from '../../family.ts'
import { billOf, moneyLinesOf } from '../../records/wallet.ts'
import { timeText } from '../../times.ts'

export default {
  /** Returns the changes of the user's balance, the latest first. The type -1 means all types. An empty start or end date means no limit. */
  list({ input, userId }): UserIncomeLog[] {
    const [type, start, end] = [input.number('type', -1), input.text('startDate'), input.text('endDate')]
    const isMeant = (time: string): boolean => time >= start && (!end || time <= end)
    const found = moneyLinesOf(userId).filter((line) => [-1, line.type].includes(type) && isMeant(timeText(line.createDate)))
    return page(found.reverse(), input).map((line) => ({ ...billOf(line), sort: line.cents < 0 ? 1 : 0 }))
  },
} satisfies Family
