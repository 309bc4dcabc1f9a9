import { expect, it } from 'vitest'
import { expire, statusOf } from './validity'

const now = new Date(2026, 4, 20, 12).getTime()
const after = (minutes: number) => now / 1000 + minutes * 60

it('shows how long a coupon is valid: in minutes, in hours, or with its last day', () => {
  const said = [-1, 30, 59.9, 60, 5 * 60 + 10, 24 * 60 - 1, 3 * 24 * 60].map((minutes) => expire({ endDate: after(minutes) }, now))
  expect(said).toEqual(['已过期', '30分钟后到期', '59分钟后到期', '1小时后到期', '5小时后到期', '23小时后到期', '2026-05-23到期'])
})

it('only unused coupons expire', () => {
  const cases = [['0', 5], ['0', -5], ['1', -5], ['2', -5]] as const
  expect(cases.map(([status, minutes]) => statusOf({ status, endDate: after(minutes) }, now))).toEqual(['0', '2', '1', '2'])
})
