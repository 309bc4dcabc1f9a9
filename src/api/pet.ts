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
  /** The name of the pet's breed. */
  varietyType: string
  /** 1 boy, 2 girl. */
  sex: number
  /** "0" no, "1" yes, "2" unknown. */
  isSterilization: string
  /** Set if the owner is looking for a mate for the pet. */
  isMarried: Flag
  /** The date of birth. The text begins with "yyyy-MM-dd", and a time can follow. The same is true for `homeDate`. */
  birthDate: string
  /** The date of birth as "yyyy-MM-dd", without a time. It can be missing if the pet comes from a list. */
  birthTime?: string
  /** The date when the owner got the pet. */
  homeDate: string
  /** The pet's age as a text to show. `homeDateStr` is the time since `homeDate`. */
  birthDateStr: string
  homeDateStr: string
  /** In grams. */
  weight: number
  profiles: string
  /** The virtual food that users have given to the pet, in grams. */
  foodNumber: number
  zodiac: string
  idNumber: string
}

/** The fields that the owner fills in for a new pet. The three fields in `Coded` can be numbers or texts. */
export type PetDraft = Omit<Pick<PetInfo, (typeof told)[number]>, Coded> & Record<Coded, number | string>
type Coded = 'sex' | 'isSterilization' | 'isMarried'

const told = ['avatarUrl', 'petName', 'petType', 'birthDate', 'sex', 'homeDate', 'weight', 'isSterilization', 'isMarried', 'varietyType'] as const

export const getMyPets = () => post<{ list?: PetInfo[] } | undefined>('/petInfo/list').then((reply) => reply?.list ?? [])
export const getPetById = (id: string, freshness: Freshness = {}) => load<PetInfo>('/petInfo/detail', { id }, freshness)
export const add = locked((pet: PetDraft) => change('/petInfo/add', pick(pet, ...told)))
export const update = locked((pet: PetDraft & Pick<PetInfo, 'petId' | 'profiles'>) => change('/petInfo/update', pick(pet, 'petId', ...told, 'profiles')))
export const remove = locked(({ petId }: Pick<PetInfo, 'petId'>) => change('/petInfo/delete', { id: petId }))
