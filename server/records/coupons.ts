import type { CouponReceive } from '../../src/api/coupon.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now, timeText } from '../times.ts'

interface Coupon extends Omit<CouponReceive, 'status' | 'createDate'> {
  userId: string
  isUsed: boolean
  /** Unix time in seconds. */
  createDate: number
}

export const coupons = table<Coupon>('coupon', (coupon) => coupon.id)

export const couponsOf = gathered(coupons, (coupon) => coupon.userId)

export function couponInfoOf({ isUsed, createDate, ...coupon }: Readonly<Coupon>): CouponReceive {
  return { ...coupon, createDate: timeText(createDate), status: isUsed ? '1' : coupon.endDate > now() ? '0' : '2' }
}
