import { currentTime } from '@/utils/currentTime'
import { readDate } from '@/utils/dates'

/** Returns an age in years, months and days, such as "1年2个月3天", or an empty text for an invalid date. */
export function formatAge(birthDate: Date | string | number, now = currentTime()): string {
  const born = readDate(birthDate)
  if (isNaN(born.getTime())) return ''
  if (born > now) return '0天'
  let months = (now.getFullYear() - born.getFullYear()) * 12 + now.getMonth() - born.getMonth()
  let days = now.getDate() - born.getDate()
  if (days < 0) {
    months -= 1
    days += new Date(now.getFullYear(), now.getMonth(), 0).getDate()
  }
  const parts = [`${Math.floor(months / 12)}年`, `${months % 12}个月`, `${days}天`]
  return parts.filter((part) => parseInt(part) > 0).join('') || '0天'
}
