import type { SignState } from '../../src/api/user.ts'
import { refuseUnless, type Family } from '../family.ts'
import { table } from '../records.ts'
import { today } from '../times.ts'
import { userOf, users } from '../users.ts'

interface SignRecord {
  userId: string
  date: string
}

const records = table<SignRecord>('sign', ({ userId, date }) => `${userId} ${date}`)
/** Grams of cans for one day. */
const reward = 50

export default {
  isSign: ({ userId }): SignState => ({ sign: hasSigned(userId), canVal: reward }),

  sign({ userId }) {
    refuseUnless(!hasSigned(userId), '今天已经签到过了')
    const user = userOf(userId)
    records.put({ userId, date: today() })
    users.put({ ...user, canNumber: user.canNumber + reward })
  },
} satisfies Family

function hasSigned(userId: string): boolean {
  return !!records.get(`${userId} ${today()}`)
}
