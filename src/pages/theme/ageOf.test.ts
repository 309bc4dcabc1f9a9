import { expect, it } from 'vitest'
import { ageOf } from './ageOf'

it.each([
  ['2026-05-10 11:01:00', '刚刚'],
  ['2026-05-10 12:30:00', '刚刚'],
  ['2026-05-09 13:00:00', '23小时前'],
  ['2026-05-09 11:00:00', '1天前'],
  ['2025-05-11 12:00:00', '12个月前'],
  ['2025-05-10 12:00:00', '1年前'],
  ['', ''],
])('an activity published at "%s" has the age "%s"', (createDate, age) => {
  expect(ageOf(createDate, new Date(2026, 4, 10, 12))).toBe(age)
})
