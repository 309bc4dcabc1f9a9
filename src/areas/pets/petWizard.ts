import type { PetDraft } from '@/api/pet'

/** The routes of the steps of the form for a new pet, in their order. */
export const steps = ['avatar', 'type', 'species', 'gender', 'sterilization', 'birthday', 'homeday', 'weight'].map((step) => `petSub/create/${step}`)

const blank: PetDraft = {
  avatarUrl: '', petName: '', petType: 1, varietyType: '', sex: '', isSterilization: '', isMarried: '0',
  birthDate: '', homeDate: '', weight: 0,
}

/** The data of the new pet so far. It is only kept in memory, so it is lost after a reload. */
let pet = blank

export function resetCat(): void {
  pet = blank
}

export function mixCat(fields: Partial<PetDraft>): void {
  pet = { ...pet, ...fields }
}

export function getCat(): PetDraft {
  return { ...pet }
}
