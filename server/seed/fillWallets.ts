import { moveMoney, type MoneyLine } from '../records/wallet.ts'
import { between, day, present } from './chance.ts'
import { userIdOf } from './ids.ts'
import { names } from './names.ts'

type Bill = [title: string, type: MoneyLine['type'], yuan: number, daysAgo: number]

/** Changes of a user's balance of money, the oldest first. An amount is negative if the user has withdrawn money. */
const bills: Bill[] = [
  ['新人红包', 3, 8.88, 212],
  ['余额充值', 6, 100, 205],
  ['征稿奖金：第一次带它看雪', 1, 50, 188],
  ['提现到支付宝', 2, -120, 180],
  ['幸运转盘红包', 3, 0.66, 171],
  ['余额充值', 6, 200, 150],
  ['征稿奖金：它睡觉的一百种姿势', 1, 80, 133],
  ['活动红包', 3, 6.6, 120],
  ['提现到支付宝', 2, -200, 111],
  ['余额充值', 6, 500, 96],
  ['优质回答奖金', 1, 30, 83],
  ['幸运转盘红包', 3, 1.88, 71],
  ['征稿奖金：下雨天在家玩什么', 1, 60, 58],
  ['提现到支付宝', 2, -300, 49],
  ['活动红包', 3, 5.2, 41],
  ['余额充值', 6, 1000, 33],
  ['优质回答奖金', 1, 30, 24],
  ['幸运转盘红包', 3, 2.88, 16],
  ['提现到支付宝', 2, -200, 9],
  ['征稿奖金：它的第一件毛衣', 1, 80, 6],
  ['余额充值', 6, 50, 3],
  ['年末红包', 3, 12.24, 0.4],
]

/** Creates the changes of the users' balances. The first user gets all changes. All others only get a few of the latest positive changes. */
export function seedWallets(): void {
  for (const [place, name] of names.entries()) {
    const lately = place ? bills.filter(([, , yuan]) => yuan > 0).slice(-between(1, 6)) : bills
    for (const [title, type, yuan, daysAgo] of lately) moveMoney(userIdOf(name), Math.round(yuan * 100), type, title, Math.floor(present - daysAgo * day - between(0, day / 3)))
  }
}
