import { Format, written } from '@/utils/dates'

const day = 86_400_000

/** Returns only the time for the last 24 hours, the day and the time for the last year, and only the date for anything older. */
export function announcedAt(createTime: string, now: Date): string {
  return written(createTime, (date) => {
    const age = now.getTime() - date.getTime()
    return Format(date, age < day ? 'HH:mm' : age < 365 * day ? 'MM-dd HH:mm' : 'yyyy-MM-dd')
  })
}
