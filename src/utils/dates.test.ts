import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { appEvents } from '@/appEvents'
import { clock, dateDiff, dateFormat, dayOf, Format, formatRelativeTime, minuteOf } from './dates'

const march = new Date(2024, 2, 5, 9, 7, 3)

it('formats the dates of servers, and returns other texts unchanged', () => {
  expect(dateFormat('yyyy-mm-dd hh:MM:ss', '2024-03-05 09:07:03')).toBe('2024-03-05 09:07:03')
  expect(dateFormat('yyyy', '2024-03-05T09:07:03Z')).toBe('2024')
  const writers = [dateDiff, minuteOf, dayOf, formatRelativeTime, (text: string) => dateFormat('yyyy', text)]
  for (const text of ['3天前', '03-05 12:00']) expect(writers.map((write) => write(text))).toEqual(writers.map(() => text))
  expect(Format(new Date(NaN), 'yyyy')).toBe('')
})

it.each([
  ['m/d', '3/5'],
  ['yy', '2024'],
  ['mm-mm', '03-mm'],
  ['yyyy年mm月dd日 hh:MM', '2024年03月05日 09:07'],
])('dateFormat writes %s as %s', (pattern, text) => expect(dateFormat(pattern, march)).toBe(text))

it('Format has its own pattern letters', () => {
  expect(Format(march, 'yyyy.MM.dd HH:mm:ss')).toBe('2024.03.05 09:07:03')
})

it('writes a duration in minutes and seconds', () => {
  expect([9, 65, 600, 6000].map(clock)).toEqual(['00:09', '01:05', '10:00', '100:00'])
})

describe('how long ago', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 2, 5, 12, 0) }))
  afterEach(() => vi.useRealTimers())

  it.each([
    ['2024-03-05 11:58:30', '刚刚'],
    ['2024-03-05 18:00:00', '刚刚'],
    ['2024-03-05 11:55:00', '不久前'],
    ['2024-03-05 11:50:00', '11:50'],
    ['2024-03-04 23:59:00', '03-04'],
    ['2023-12-31 23:59:00', '2023-12-31'],
    ['', ''],
    [0, 0],
  ])('%s is %s', (value, text) => expect(dateDiff(value)).toBe(text))

  it('is updated when the user returns to the app', () => {
    const text = computed(() => dateDiff('2024-03-05 11:59:00'))
    expect(text.value).toBe('刚刚')
    vi.setSystemTime(new Date(2024, 2, 6, 8, 0))
    appEvents.emit('appShow')
    expect(text.value).toBe('03-05')
  })

  it.each([
    [59, '刚刚'],
    [-59, '刚刚'],
    [60, '1分钟前'],
    [61 * 60, '1小时前'],
    [45 * 86_400, '1个月前'],
    [400 * 86_400, '1年前'],
  ])('%i seconds ago is %s', (seconds, text) => {
    const then = Date.now() / 1000 - seconds
    expect(formatRelativeTime(then)).toBe(text)
    expect(formatRelativeTime(Format(new Date(then * 1000), 'yyyy-MM-dd HH:mm:ss'))).toBe(text)
  })
})
