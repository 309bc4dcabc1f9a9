import type { SignWeek } from '../../../src/api/task.ts'
import type { SignState } from '../../../src/api/user.ts'
import type { Family } from '../../family.ts'
import { daysInRow, hasSigned, rewardOf, signIn } from '../../records/signs.ts'
import { weekday } from '../../times.ts'

export default {
  isSign: ({ userId }): SignState => ({ sign: hasSigned(userId), canVal: rewardOf(daysInRow(userId, -1) + 1) }),
  sign: ({ userId }): void => signIn(userId),

  /** Returns the reward for each day of this week. For today and the following days, assumes that the user checks in every day. */
  mySignReward({ userId }): SignWeek {
    const isSign = hasSigned(userId)
    const monday = -weekday()
    let inRow = daysInRow(userId, monday - 1)
    const date = Array.from({ length: 7 }, (_, day) => {
      const signStatus = hasSigned(userId, monday + day)
      inRow = signStatus || monday + day >= 0 ? inRow + 1 : 0
      return { signReward: rewardOf(inRow || 1), signStatus }
    })
    return { evenDay: daysInRow(userId, isSign ? 0 : -1), isSign, date }
  },
} satisfies Family
