import { expect, test } from 'vitest'
import { costOf, postageOf } from './sums'

type Line = Parameters<typeof postageOf>[0][number]
const bowl: Line = { productId: 'bowl', price: 50, postage: 8, noPostage: 100, quantity: 1 }
const sock: Line = { productId: 'sock', price: 10, postage: 5, noPostage: 100, quantity: 2 }

test.each<[string, Line[], goods: number, postage: number]>([
  ['charges postage below the amount for free delivery', [bowl], 5000, 800],
  ['charges no postage if the goods cost at least the amount for free delivery', [{ ...bowl, quantity: 2 }], 10000, 0],
  ['charges postage only for the first of two variants', [sock, { ...sock, quantity: 3 }], 5000, 1000],
  ['charges postage separately for different goods', [bowl, sock], 7000, 1800],
  ['always charges postage if the shop offers no free delivery', [{ ...bowl, price: 999, noPostage: undefined }, { ...sock, price: 999, noPostage: null }], 299700, 1800],
  ['never charges postage if the amount for free delivery is 0', [{ ...bowl, noPostage: 0 }], 5000, 0],
  ['accepts amounts as texts and adds them without rounding errors', [{ ...sock, price: '19.9', quantity: 3, postage: '0.1' }, { ...bowl, price: 0.07, postage: '' }], 5977, 30],
])('%s', (_case, lines, goods, postage) => {
  expect(costOf(lines)).toBe(goods)
  expect(postageOf(lines)).toBe(postage)
})
