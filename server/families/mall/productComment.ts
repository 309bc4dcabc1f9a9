import type { ProductComment } from '../../../src/api/goods.ts'
import { page, refuseUnless, type Family, type Input } from '../../family.ts'
import { commentOf, commentsOn, goodsComments } from '../../records/goodsComments.ts'
import { orders, ownLine } from '../../records/orders.ts'
import { now } from '../../times.ts'

export default {
  byProductIdList: ({ input }): ProductComment[] => page(commentsOn(input.text('id')), input).map(commentOf),

  /** Adds the buyer's review of an order line, or replaces the earlier review. If the new text is empty, the earlier text is kept. */
  add({ input, userId }): void {
    const line = ownLine(input.text('orderItemId'), userId)
    const order = orders.get(line.orderId)
    refuseUnless(order?.status === 50, '确认收货后才能评论')
    const former = goodsComments.get(line.id)
    // Removes the old review first. Otherwise the new review would take the old place in the table and wouldn't be listed as the latest.
    goodsComments.remove(line.id)
    goodsComments.put({
      orderItemId: line.id, productId: line.productId, shopId: order.shopId, userId,
      content: input.text('content').trim() || former?.content || '',
      score: scoreIn(input, 'score'), logisticsScore: scoreIn(input, 'logisticsScore'), serviceScore: scoreIn(input, 'serviceScore'),
      createDate: now(),
    })
  },
} satisfies Family

function scoreIn(input: Input, name: string): number {
  return Math.min(Math.max(Math.round(input.number(name, 5)), 1), 5)
}
