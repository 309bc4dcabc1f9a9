import { exchange } from '../records/exchanges.ts'
import { signIn } from '../records/signs.ts'
import { userOf } from '../records/users.ts'
import { dayStart } from '../times.ts'
import { between, day, present } from './chance.ts'
import { exchangeGoods, exchanges as taken } from './exchange.ts'
import { userIdOf } from './ids.ts'
import { addressIdOf } from './mall/fillAddresses.ts'
import { names } from './names.ts'

/** Creates the users' check-ins of the last days, and the goods that users have bought with cans. */
export function seedRewards(): void {
  for (const name of names) {
    for (let away = -between(1, 9); away < 0; away++) signIn(userIdOf(name), away, dayStart(away) + between(7, 22) * 3600)
  }

  for (const { by, goods, daysAgo } of taken) {
    const userId = userIdOf(by)
    const wanted = exchangeGoods.find(({ goodsName }) => goodsName === goods)
    if (!wanted || userOf(userId).canNumber < wanted.canNumber) throw new Error(`${by} can't have "${goods}"`)
    exchange(wanted.exchangeGoodsId, userId, addressIdOf(by), Math.floor(present - daysAgo * day))
  }
}
