import { expect, test } from 'vitest'
import { costOf, postageOf } from './sums'

type Line = Parameters<typeof postageOf>[0][number]
const bowl: Line = { productId: 'bowl', price: 50, postage: 8, noPostage: 100, quantity: 1 }
const sock: Line = { productId: 'sock', price: 10, postage: 5, noPostage: 100, quantity: 2 }

test.each<[string, Line[], goods: number, postage: number]>([
  ['below the amount that is sent free', [bowl], 5000, 800],
  ['from that amount on', [{ ...bowl, quantity: 2 }], 10000, 0],
  ['one goods in two kinds pays for the first alone', [sock, { ...sock, quantity: 3 }], 5000, 1000],
  ['two goods pay each', [bowl, sock], 7000, 1800],
  ['nothing is sent free where the shop names no amount', [{ ...bowl, price: 999, noPostage: undefined }, { ...sock, price: 999, noPostage: null }], 299700, 1800],
  ['everything where that amount is nothing', [{ ...bowl, noPostage: 0 }], 5000, 0],
  ['amounts come as texts, and cents lose nothing', [{ ...sock, price: '19.9', quantity: 3, postage: '0.1' }, { ...bowl, price: 0.07, postage: '' }], 5977, 30],
])('%s', (_case, lines, goods, postage) => {
  expect([costOf(lines), postageOf(lines)]).toEqual([goods, postage])
})
