import type { ProductComment } from '../../src/api/goods.ts'
import type { ShopInfo } from '../../src/api/shop.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { authorOf } from './users.ts'

export interface GoodsComment {
  /** The id of the order line, which can have only one comment. Comments in the demo data have no order line, but other unique ids. */
  orderItemId: string
  productId: string
  shopId: string
  userId: string
  content: string
  /** From 1 to 5, like the other two scores. */
  score: number
  logisticsScore: number
  serviceScore: number
  /** Unix time in seconds. */
  createDate: number
}

export const goodsComments = table<GoodsComment>('goodsComment', (comment) => comment.orderItemId)

const byProduct = gathered(goodsComments, (comment) => comment.productId)
const byShop = gathered(goodsComments, (comment) => comment.shopId)

/** Returns the comments on goods, the latest first. */
export const commentsOn = (productId: string) => byProduct(productId).toReversed()

export function commentOf({ orderItemId, userId, content, createDate }: Readonly<GoodsComment>): ProductComment {
  const { userName, avatarUrl } = authorOf(userId)
  return { id: orderItemId, userName, avatarUrl, content: content || '此用户没有填写评价', createDate: timeText(createDate) }
}

/** Returns a shop's average scores with one decimal. Without comments, each score is 5. */
export function ratingsOf(shopId: string): Pick<ShopInfo, 'score' | 'logisticsScore' | 'serviceScore'> {
  const comments = byShop(shopId)
  const average = (name: 'score' | 'logisticsScore' | 'serviceScore') =>
    comments.length ? Math.round((comments.reduce((sum, comment) => sum + comment[name], 0) / comments.length) * 10) / 10 : 5
  return { score: average('score'), logisticsScore: average('logisticsScore'), serviceScore: average('serviceScore') }
}
