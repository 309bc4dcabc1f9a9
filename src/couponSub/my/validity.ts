import type { CouponReceive } from '@/api/coupon'
import { currentTime } from '@/utils/currentTime'
import { Format } from '@/utils/dates'

type Dated = Pick<CouponReceive, 'endDate' | 'status'>

const minute = 60_000
const hour = 60 * minute

/** Returns when a coupon expires, in words such as "5小时后到期". After its end date, returns "已过期". */
export function expire({ endDate }: Pick<Dated, 'endDate'>, now = Number(currentTime())): string {
  const left = endDate * 1000 - now
  if (left < 0) return '已过期'
  if (left < hour) return `${Math.floor(left / minute)}分钟后到期`
  if (left < 24 * hour) return `${Math.floor(left / hour)}小时后到期`
  return `${Format(new Date(endDate * 1000), 'yyyy-MM-dd')}到期`
}

/** Returns the status of a coupon. After its end date, an unused coupon counts as expired, even if the server still sends it as unused. */
export const statusOf = ({ endDate, status }: Dated, now = Number(currentTime())) => (status === '0' && endDate * 1000 <= now ? '2' : status)
