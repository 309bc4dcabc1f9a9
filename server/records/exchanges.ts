import type { ExchangeGoods, ExchangeGoodsLog } from '../../src/api/exchange.ts'
import { refuse, refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { exchangeGoods } from '../seed/exchange.ts'
import { newId, table } from '../tables.ts'
import { now } from '../times.ts'
import { ownAddress, shoppingOf } from './addresses.ts'
import { moveCans } from './cans.ts'

/** Goods that a user has bought with cans, with their name and price at that time. */
export interface Exchange extends Omit<ExchangeGoodsLog, 'createDate' | 'logistics' | 'logisticsNum'> {
  userId: string
  goodsId: string
  /** Unix time in seconds. */
  createDate: number
}

export const exchanges = table<Exchange>('exchange', ({ id }) => id)
export const exchangesBy = gathered(exchanges, ({ userId }) => userId)
const exchangesOf = gathered(exchanges, ({ goodsId }) => goodsId)

export function goodsInfoOf(goods: (typeof exchangeGoods)[number]): Required<ExchangeGoods> {
  return { ...goods, exchangeCount: goods.exchangeCount + exchangesOf(goods.exchangeGoodsId).length }
}

export function goodsNamed(id: string): Required<ExchangeGoods> {
  return goodsInfoOf(exchangeGoods.find(({ exchangeGoodsId }) => exchangeGoodsId === id) ?? refuse('该商品已下架'))
}

export function exchange(goodsId: string, userId: string, addressId: string, createDate = now()): Readonly<Exchange> {
  const { goodsName, image: goodsImage, canNumber: price, exchangeCount, maxCount } = goodsNamed(goodsId)
  refuseUnless(exchangeCount < maxCount, '该商品已经兑完了')
  const { userName, mobile, province, city, district, address } = shoppingOf(ownAddress(addressId, userId))
  moveCans(userId, -price, `兑换${goodsName}`, createDate)
  return exchanges.put({ id: newId(), userId, goodsId, goodsName, goodsImage, price, userName, mobile, province, city, district, address, createDate })
}
