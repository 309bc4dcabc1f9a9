import { readDate } from '@/utils/dates'

const units = [
  { seconds: 31_536_000, name: '年前' },
  { seconds: 2_592_000, name: '个月前' },
  { seconds: 86_400, name: '天前' },
  { seconds: 3600, name: '小时前' },
]

/** How long ago something was announced, in the largest unit; empty without a readable date. */
export function ageOf(createDate: string, now = new Date()): string {
  const age = (now.getTime() - readDate(createDate).getTime()) / 1000
  if (isNaN(age)) return ''
  const unit = units.find(({ seconds }) => age >= seconds)
  return unit ? Math.floor(age / unit.seconds) + unit.name : '刚刚'
}
