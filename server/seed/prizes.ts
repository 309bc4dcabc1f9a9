import type { LuckPrize } from '../../src/api/lottery.ts'
import { picture } from './album.ts'
import { idOf } from './ids.ts'

export interface Prize {
  info: LuckPrize
  /** How often it is won among a hundred draws. */
  odds: number
  gain: { grams: number } | { cents: number } | { draws: number }
}

export const prizes: Prize[] = [
  prize('prize-envelope', '现金红包0.88元', 4, { cents: 88 }),
  prize('prize-tickets', '抽奖券x3', 3, { draws: 3 }),
  prize('prize-can', '罐头200g', 3, { grams: 200 }),
  prize('prize-can', '罐头50g', 14, { grams: 50 }),
  prize('prize-cans', '罐头1kg', 1, { grams: 1000 }),
  prize('prize-envelopes', '现金红包6.66元', 1, { cents: 666 }),
  prize('prize-ticket', '抽奖券x1', 24, { draws: 1 }),
  prize('prize-can', '罐头10g', 50, { grams: 10 }),
]

function prize(icon: string, name: string, odds: number, gain: Prize['gain']): Prize {
  return { info: { id: idOf('prize', name), name, url: picture(icon).mediaUrl }, odds, gain }
}
