import { Format, written } from '@/utils/dates'

const day = 86_400_000

/** Returns the time of an announcement from the last 24 hours. If it is older, returns day and time; after a year, only the date. */
export function announcedAt(createTime: string, now: Date): string {
  return written(createTime, (date) => {
    const age = now.getTime() - date.getTime()
    return Format(date, age < day ? 'HH:mm' : age < 365 * day ? 'MM-dd HH:mm' : 'yyyy-MM-dd')
  })
}
