import type { ShopInfo } from '../../src/api/shop.ts'
import { refuse } from '../family.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { ratingsOf } from './goodsComments.ts'

/** A seller's shop. Its ratings are made of what its buyers say. */
export interface Shop extends Omit<ShopInfo, 'score' | 'logisticsScore' | 'serviceScore' | 'createDate'> {
  userId: string
  /** Seconds. */
  createDate: number
}

export const shops = table<Shop>('shop', (shop) => shop.id)

/** Under review or refused, a shop sells nothing. */
export const isOpen = ({ shopStatus }: Pick<Shop, 'shopStatus'>) => ![-1, 2].includes(shopStatus)

export function openShop(id: string): Readonly<Shop> {
  const shop = shops.get(id)
  return shop && isOpen(shop) ? shop : refuse('该店铺不存在或已关闭')
}

export function shopInfoOf(shop: Readonly<Shop>): ShopInfo {
  return { ...shop, ...ratingsOf(shop.id), createDate: timeText(shop.createDate) }
}
