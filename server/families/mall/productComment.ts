import type { ProductComment } from '../../../src/api/goods.ts'
import { page, type Family } from '../../family.ts'
import { commentOf, commentsOn } from '../../records/goodsComments.ts'

export default {
  byProductIdList: ({ input }): ProductComment[] => page(commentsOn(input.text('id')), input).map(commentOf),
} satisfies Family
