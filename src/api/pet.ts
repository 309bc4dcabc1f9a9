import { post } from './mainAjax'
import type { Flag } from './records'

export interface PetInfo {
  petId: string
  /** The owner. */
  userId: string
  avatarUrl: string
  petName: string
  /** 1 cat, 2 dog, 3 other. */
  petType: number
  /** The variety's name. */
  varietyType: string
  /** 1 boy, 2 girl. */
  sex: number
  /** "0" no, "1" yes, "2" unclear. */
  isSterilization: string
  /** Set while a mate is looked for. */
  isMarried: Flag
  /** Dates begin "yyyy-MM-dd"; those with "Str" are texts to show. */
  birthDate: string
  birthTime?: string
  homeDate: string
  birthDateStr: string
  homeDateStr: string
  /** Grams. */
  weight: number
  profiles: string
  /** Grams of food received from other users. */
  foodNumber: number
  zodiac: string
  idNumber: string
}

/** The user's own pets. */
export const getMyPets = () => post<{ list?: PetInfo[] }>('/petInfo/list').then(({ list = [] }) => list)
