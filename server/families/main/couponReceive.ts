import type { CouponReceive } from '../../../src/api/coupon.ts'
import { page, type Family } from '../../family.ts'
import { couponInfoOf, couponsOf } from '../../records/coupons.ts'

export default {
  /** Returns the user's coupons, the latest first. The status -1 means all coupons. */
  myList({ input, userId }): CouponReceive[] {
    const status = input.text('status', '-1')
    const found = couponsOf(userId).toReversed().map(couponInfoOf)
    return page(found.filter((coupon) => ['-1', coupon.status].includes(status)), input)
  },
} satisfies Family
