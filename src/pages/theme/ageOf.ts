import { formatRelativeTime } from '@/utils/dates'

const units = [
  { seconds: 31_536_000, name: '年前' },
  { seconds: 2_592_000, name: '个月前' },
  { seconds: 86_400, name: '天前' },
  { seconds: 3600, name: '小时前' },
]

/** Returns how long ago an activity was published, such as "3小时前". In the first hour, returns "刚刚". */
export const ageOf = (createDate: string, now?: Date) => formatRelativeTime(createDate, now, units)
