import { locked } from '@/utils/locked'
import type { Freshness } from './bindApi'
import { change, load, post } from './mainAjax'
import { pick, type Flag } from './records'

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
  /** "0" no, "1" yes, "2" unknown. */
  isSterilization: string
  /** Set if the owner is looking for a mate for the pet. */
  isMarried: Flag
  /** Dates start with "yyyy-MM-dd". The fields with "Str" are texts to show, such as the pet's age. */
  birthDate: string
  /** The birth date without a time. Only `getPetById` is sure to return it. */
  birthTime?: string
  homeDate: string
  birthDateStr: string
  homeDateStr: string
  /** In grams. */
  weight: number
  profiles: string
  /** The food that the pet has received from other users, in grams. */
  foodNumber: number
  zodiac: string
  idNumber: string
}

/** The fields that the owner fills in. Codes can be numbers or texts. */
export type PetDraft = Omit<Pick<PetInfo, (typeof told)[number]>, Coded> & Record<Coded, number | string>
type Coded = 'sex' | 'isSterilization' | 'isMarried'

const told = ['avatarUrl', 'petName', 'petType', 'birthDate', 'sex', 'homeDate', 'weight', 'isSterilization', 'isMarried', 'varietyType'] as const

export const getMyPets = () => post<{ list?: PetInfo[] } | undefined>('/petInfo/list').then((reply) => reply?.list ?? [])
export const getPetById = (id: string, freshness: Freshness = {}) => load<PetInfo>('/petInfo/detail', { id }, freshness)
export const add = locked((pet: PetDraft) => change('/petInfo/add', pick(pet, ...told)))
export const update = locked((pet: PetDraft & Pick<PetInfo, 'petId' | 'profiles'>) => change('/petInfo/update', pick(pet, 'petId', ...told, 'profiles')))
export const remove = locked(({ petId }: Pick<PetInfo, 'petId'>) => change('/petInfo/delete', { id: petId }))
