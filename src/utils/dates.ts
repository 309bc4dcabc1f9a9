import { currentTime } from './currentTime'

type DateLike = Date | string | number

/**
 * Parses a server's date: milliseconds since 1970, or a local time such as "2024-03-05 09:07:00". The hyphens are replaced with slashes,
 * because browsers read "2024-03-05" as UTC, but "2024/03/05" as local time.
 */
export function readDate(value: DateLike): Date {
  if (typeof value !== 'string' || /^\d{12,}$/.test(value)) return new Date(Number(value))
  // A text such as "03-05" is no complete date, but some browsers parse it as a day in 2001.
  if (!/^\d{4}/.test(value)) return new Date(NaN)
  const date = new Date(value.replaceAll('-', '/'))
  return isNaN(date.getTime()) ? new Date(value) : date
}

/** Formats a date with `write`. A text that isn't a date, such as "3天前", is returned unchanged. */
export function written(value: DateLike, write: (date: Date) => string): string {
  const date = readDate(value)
  if (!isNaN(date.getTime())) return write(date)
  return typeof value === 'string' ? value : ''
}

const twoDigits = (part: number) => String(part).padStart(2, '0')

/** Formats a date with "yyyy", "MM", "dd", "HH", "mm" and "ss". Returns '' for an invalid date. */
export function Format(date: Date, pattern: string): string {
  if (isNaN(date.getTime())) return ''
  const parts: Record<string, string> = {
    yyyy: String(date.getFullYear()),
    MM: twoDigits(date.getMonth() + 1),
    dd: twoDigits(date.getDate()),
    HH: twoDigits(date.getHours()),
    mm: twoDigits(date.getMinutes()),
    ss: twoDigits(date.getSeconds()),
  }
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss/g, (token) => parts[token] ?? '')
}

/**
 * Formats a date with these letters: y year, m month, d day, h hour, M minute, s second. "m" writes 3, "mm" writes 03. If a letter appears
 * again later in the pattern, it isn't replaced.
 */
export const dateFormat = (pattern: string, value: DateLike) => written(value, (date) => fill(pattern, date))

function fill(pattern: string, date: Date): string {
  const parts = {
    y: date.getFullYear(),
    m: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    M: date.getMinutes(),
    s: date.getSeconds(),
  }
  const done = new Set<string>()
  return pattern.replace(/([ymdhMs])\1*/g, (run, letter: keyof typeof parts) => {
    if (done.has(letter)) return run
    done.add(letter)
    return String(parts[letter]).padStart(run.length, '0')
  })
}

/** Formats a time as "2024-03-05 09:07". Returns '' if there is no time. */
export const minuteOf = (value?: DateLike | null) => (value ? written(value, (date) => Format(date, 'yyyy-MM-dd HH:mm')) : '')
/** Formats a time as "2024-03-05". Returns '' if there is no time. */
export const dayOf = (value?: DateLike | null) => (value ? written(value, (date) => Format(date, 'yyyy-MM-dd')) : '')

/**
 * Describes when something happened. Today: "刚刚" in the last 2 minutes, "不久前" in the last 10 minutes, else "09:07". On other days of
 * this year: "03-05". In other years: "2023-03-05".
 */
export const dateDiff = (value?: DateLike | null, now = currentTime()) => (value ? written(value, (date) => shortAge(date, now)) : value)

function shortAge(date: Date, now: Date): string {
  if (date.getFullYear() !== now.getFullYear()) return Format(date, 'yyyy-MM-dd')
  if (date.getMonth() !== now.getMonth() || date.getDate() !== now.getDate()) return Format(date, 'MM-dd')
  const age = now.getTime() - date.getTime()
  if (age < 120_000) return '刚刚'
  return age < 600_000 ? '不久前' : Format(date, 'HH:mm')
}

/** Writes a duration in minutes and seconds: "01:05". */
export function clock(seconds: number): string {
  return [seconds / 60, seconds % 60].map((part) => twoDigits(Math.floor(part))).join(':')
}

const ages = [
  { seconds: 31_104_000, name: '年前' },
  { seconds: 2_592_000, name: '个月前' },
  { seconds: 86_400, name: '天前' },
  { seconds: 3600, name: '小时前' },
  { seconds: 60, name: '分钟前' },
]

/** Describes how long ago something was, in the largest whole unit: "3天前". If `value` is a number, it is a time in seconds since 1970. */
export function formatRelativeTime(value: string | number, now = currentTime(), units = ages): string {
  return written(typeof value === 'number' ? value * 1000 : value, (date) => {
    const age = (now.getTime() - date.getTime()) / 1000
    const unit = units.find(({ seconds }) => age >= seconds)
    return unit ? Math.floor(age / unit.seconds) + unit.name : '刚刚'
  })
}
