import type { LuckPrize, PrizePool } from '../../../src/api/lottery.ts'
import { Refusal, refuse, type Family } from '../../family.ts'
import { moveCans } from '../../records/cans.ts'
import { userOf } from '../../records/users.ts'
import { moveMoney } from '../../records/wallet.ts'
import { prizes, type Prize } from '../../seed/prizes.ts'
import { table } from '../../tables.ts'

/** The free draws that a user has left. */
interface Draws {
  userId: string
  free: number
}

const draws = table<Draws>('draws', ({ userId }) => userId)
/** Free draws for a new user. */
const gift = 1
/** The price of another draw, in grams of cans. */
const price = 30
/** The error code for a balance that is too low. */
const tooFewCans = '300010'

export default {
  prizePool: ({ visitorId = '' }): PrizePool => ({ freeNum: freeDraws(visitorId), price, prizeList: prizes.map(({ info }) => info) }),

  luckDraw({ userId }): Pick<LuckPrize, 'id'> {
    const free = freeDraws(userId)
    if (free) draws.put({ userId, free: free - 1 })
    else if (userOf(userId).canNumber < price) throw new Refusal('罐头不足', tooFewCans)
    else moveCans(userId, -price, '幸运转盘抽奖')
    const { info, gain } = pick()
    if ('grams' in gain) moveCans(userId, gain.grams, '幸运转盘奖品')
    else if ('cents' in gain) moveMoney(userId, gain.cents, 3, '幸运转盘红包')
    else draws.put({ userId, free: freeDraws(userId) + gain.draws })
    return { id: info.id }
  },
} satisfies Family

function freeDraws(userId: string): number {
  return draws.get(userId)?.free ?? gift
}

function pick(): Prize {
  let rest = Math.random() * 100
  return prizes.find(({ odds }) => (rest -= odds) < 0) ?? refuse('奖品已经抽完了')
}
