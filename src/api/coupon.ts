import type { Yuan } from '@/utils/money'
import { rows } from './mainAjax'
import { withIds, type Paging } from './records'

export interface CouponReceive {
  id: string
  title: string
  /** If set, this picture is shown instead of the amount. */
  icon?: string
  /** The discount. The coupon is only valid if the order costs at least `withAmount`. */
  usedAmount: Yuan
  withAmount: Yuan
  detail: string
  /** The time when the coupon expires, in seconds since 1970. */
  endDate: number
  createDate: string
  /** "0" unused, "1" used, "2" expired. */
  status: string
}

interface CouponQuery extends Paging {
  type?: number
  used?: number
  businessType?: number
  status?: string | number
}
export const fetchMyCoupons = async ({ type = -1, used = -1, businessType = -1, status = -1, pageNo = 1, pageSize = 10 }: CouponQuery = {}) =>
  withIds(await rows<CouponReceive>('/couponReceive/myList', { type, used, businessType, status, pageNo, pageSize }, { status: String }), pageNo)
