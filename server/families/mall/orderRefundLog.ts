import type { OrderRefundLog } from '../../../src/api/refund.ts'
import { page, type Family } from '../../family.ts'
import { refundLogOf, sharedRefund } from '../../records/refunds.ts'

export default {
  list: ({ input, userId }): OrderRefundLog[] => page(refundLogOf(sharedRefund(input.text('id'), userId).id), input, 30),
} satisfies Family
