import type { CouponReceive } from '../../../src/api/coupon.ts'
import { page, type Family } from '../../family.ts'
import { couponInfoOf, couponsOf } from '../../records/coupons.ts'

export default {
  /** The latest first; -1 stands for every state. */
  myList({ input, userId }): CouponReceive[] {
    const status = input.text('status', '-1')
    const found = couponsOf(userId).toReversed().map(couponInfoOf)
    return page(found.filter((coupon) => ['-1', coupon.status].includes(status)), input)
  },
} satisfies Family
