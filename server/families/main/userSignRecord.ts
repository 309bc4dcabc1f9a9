import type { SignState } from '../../../src/api/user.ts'
import { refuseUnless, type Family } from '../../family.ts'
import { moveCans } from '../../records/cans.ts'
import { table } from '../../tables.ts'
import { today } from '../../times.ts'

interface SignRecord {
  userId: string
  date: string
}

const records = table<SignRecord>('sign', ({ userId, date }) => `${userId} ${date}`)
/** Grams of cans for one day. */
const reward = 50

export default {
  isSign: ({ userId }): SignState => ({ sign: hasSigned(userId), canVal: reward }),

  sign({ userId }): void {
    refuseUnless(!hasSigned(userId), '今天已经签到过了')
    records.put({ userId, date: today() })
    moveCans(userId, reward, '每日签到')
  },
} satisfies Family

function hasSigned(userId: string): boolean {
  return !!records.get(`${userId} ${today()}`)
}
