import type { PetInfo } from '../../src/api/pet.ts'
import { refuse } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { foodOf } from './feedings.ts'

/** A stored pet. The other fields of a `PetInfo` are computed when the pet is sent to the app. */
export type Pet = Omit<PetInfo, 'birthTime' | 'birthDateStr' | 'homeDateStr' | 'zodiac' | 'foodNumber'>

export const pets = table<Pet>('pet', (pet) => pet.petId)

const byOwner = gathered(pets, (pet) => pet.userId)

export function petsOf(userId: string): PetInfo[] {
  return byOwner(userId).map(petInfoOf)
}

export function petOf(petId: string): Readonly<Pet> {
  return pets.get(petId) ?? refuse('该宠物档案已被删除')
}

export function petInfoOf(pet: Readonly<Pet>): PetInfo {
  const { petId, birthDate, homeDate } = pet
  return {
    ...pet,
    birthTime: birthDate,
    birthDateStr: timeSince(birthDate),
    homeDateStr: `到家${timeSince(homeDate)}`,
    zodiac: zodiacOf(birthDate),
    foodNumber: foodOf(petId),
  }
}

/** Returns the year, month and day of a date. */
const partsOf = (date: string): number[] => date.split('-').map(Number)

/** Returns the time since a date in one or two units, such as "4年1个月". */
function timeSince(date: string): string {
  const [year = 0, month = 0, day = 0] = partsOf(date)
  const today = new Date()
  const months = Math.max((today.getFullYear() - year) * 12 + today.getMonth() + 1 - month - (today.getDate() < day ? 1 : 0), 0)
  const since = new Date(year, month - 1 + months, day)
  const days = Math.max(Math.floor((today.getTime() - since.getTime()) / 86_400_000), 0)
  const parts = [`${Math.floor(months / 12)}年`, `${months % 12}个月`, `${days}天`].filter((part) => !part.startsWith('0'))
  return parts.slice(0, 2).join('') || '0天'
}

/** The zodiac signs, each with the first day of the next sign: 120 means January 20. */
const signs = [
  [120, '摩羯座'],
  [219, '水瓶座'],
  [321, '双鱼座'],
  [420, '白羊座'],
  [521, '金牛座'],
  [622, '双子座'],
  [723, '巨蟹座'],
  [823, '狮子座'],
  [923, '处女座'],
  [1024, '天秤座'],
  [1123, '天蝎座'],
  [1222, '射手座'],
] as const

function zodiacOf(date: string): string {
  const [, month = 0, day = 0] = partsOf(date)
  return signs.find(([end]) => month * 100 + day < end)?.[1] ?? '摩羯座'
}
