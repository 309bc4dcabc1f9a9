import { expect, it } from 'vitest'
import type { GoodsForm, ShopProduct, ShopSku } from '@/api/shopGoods'
import { lessSold, stockLeft } from './soldMeanwhile'

it.each([
  ['not changed', 10, 10, 7, 7],
  ['not changed while an order was cancelled', 10, 10, 11, 11],
  ['increased', 30, 10, 7, 27],
  ['reduced', 5, 10, 8, 3],
  ['reduced while most pieces were sold', 5, 10, 6, 1],
  ['set to 0', 0, 10, 9, 0],
  ['increased by an earlier save without a response', 30, 10, 28, 28, true],
  ['reduced by an earlier save without a response', 4, 10, 4, 4, true],
])('subtracts the sold pieces from a stock that was %s', (_, written, then, now, left, isUnheard = false) => {
  expect(stockLeft(written, then, now, isUnheard)).toBe(left)
})

it('subtracts the sales of each variant from its own stock, also if the server sends numbers as text', () => {
  const row = (groupValId: string, stock: number | string) => ({ groupValId, stock, price: 5 }) as ShopSku
  const goods = (stock: number, ...skuList: ShopSku[]) => ({ name: '小窝', status: 1, totalSales: 0, stock, skuList }) as unknown as ShopProduct
  const now = { ...goods(10, row('s', '1'), row('m', '8')), status: 2, totalSales: 2 }

  const written = { subimages: '[]', status: 1, skuList: [row('s', '3'), row('m', '9'), row('l', '4')] }
  expect(lessSold(written, goods(11, row('s', '3'), row('m', 8)), now)).toMatchObject({ status: 2, totalSales: 2, skuList: [{ stock: 1 }, { stock: 9 }, { stock: '4' }] })

  const single: GoodsForm = { subimages: '[]', stock: '11' }
  expect(lessSold(single, goods(11), now)).toMatchObject({ stock: 10, totalSales: 2 })
})
