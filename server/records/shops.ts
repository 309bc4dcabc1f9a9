import type { ShopInfo } from '../../src/api/shop.ts'
import { meant, refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { isReviewed } from './applications.ts'
import { ratingsOf } from './goodsComments.ts'

/** A seller's shop. The ratings aren't stored here, because they are computed from the buyers' comments. */
export interface Shop extends Omit<ShopInfo, 'score' | 'logisticsScore' | 'serviceScore' | 'createDate'> {
  userId: string
  /** Unix time in seconds. */
  createDate: number
}

export const shops = table<Shop>('shop', (shop) => shop.id)

const byOwner = gathered(shops, (shop) => shop.userId)
/** Returns a user's shop. Nobody has more than one shop. */
export const shopBy = (userId: string): Readonly<Shop> | undefined => byOwner(userId)[0]

/** Returns the user's shop, or refuses a user who has none. */
export const shopToRun = (userId: string): Readonly<Shop> => shopBy(userId) ?? refuse('请先申请开店')

export const isRunBy = (shopId: string, userId: string): boolean => shops.get(shopId)?.userId === userId

const [underReview, open] = [-1, 1]
const statusOf = ({ shopStatus, createDate }: Readonly<Shop>) => (shopStatus === underReview && isReviewed(createDate) ? open : shopStatus)

/** Returns true if the shop was approved. Only an open shop can sell goods. */
export const isOpen = (shop: Readonly<Shop>) => statusOf(shop) === open

export const openShop = (id: string) => meant(shops.get(id), isOpen, '该店铺不存在或已关闭')

/** Returns a user's shop in the form that the app gets, or undefined if the user has no shop. */
export function shopInfoBy(userId: string): ShopInfo | undefined {
  const shop = shopBy(userId)
  return shop && shopInfoOf(shop)
}

export function shopInfoOf(shop: Readonly<Shop>): ShopInfo {
  return { ...shop, ...ratingsOf(shop.id), shopStatus: statusOf(shop), createDate: timeText(shop.createDate) }
}
