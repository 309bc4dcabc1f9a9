import type { OrderRefundLog } from '../../../src/api/refund.ts'
import { page, type Family } from '../../family.ts'
import { ownRefund, refundLogOf } from '../../records/refunds.ts'

export default {
  list: ({ input, userId }): OrderRefundLog[] => page(refundLogOf(ownRefund(input.text('id'), userId).id), input, 30),
} satisfies Family
