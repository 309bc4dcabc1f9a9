import { currentTime } from '@/utils/currentTime'
import { Format, written } from '@/utils/dates'

const day = 86_400_000

/** Returns when an announcement was made: the time on the first day, the date and the time in the first year, later only the date. */
export function announcedAt(createTime: string, now = currentTime()): string {
  return written(createTime, (date) => {
    const age = now.getTime() - date.getTime()
    return Format(date, age < day ? 'HH:mm' : age < 365 * day ? 'MM-dd HH:mm' : 'yyyy-MM-dd')
  })
}
