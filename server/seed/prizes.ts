import type { LuckPrize } from '../../src/api/lottery.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

export interface Prize {
  info: LuckPrize
  /** The chance to win this prize, in percent. All chances together must be 100. On average, a prize must be worth less than a draw costs. */
  odds: number
  gain: { grams: number } | { cents: number } | { draws: number }
}

export const prizes: Prize[] = [
  prize('prize-envelope', '现金红包0.88元', 4, { cents: 88 }),
  prize('prize-tickets', '抽奖券x3', 1, { draws: 3 }),
  prize('prize-can', '罐头200g', 1, { grams: 200 }),
  prize('prize-can', '罐头50g', 10, { grams: 50 }),
  prize('prize-cans', '罐头1kg', 0.2, { grams: 1000 }),
  prize('prize-envelopes', '现金红包6.66元', 0.3, { cents: 666 }),
  prize('prize-ticket', '抽奖券x1', 13.5, { draws: 1 }),
  prize('prize-can', '罐头10g', 70, { grams: 10 }),
]

function prize(icon: string, name: string, odds: number, gain: Prize['gain']): Prize {
  return { info: { id: idOf('prize', name), name, url: picture(icon).mediaUrl }, odds, gain }
}
