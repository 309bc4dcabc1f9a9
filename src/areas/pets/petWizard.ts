import type { PetDraft } from '@/api/pet'

/** The steps on which a new pet is introduced, in their order, one question each. */
export const steps = ['avatar', 'type', 'species', 'gender', 'sterilization', 'birthday', 'homeday', 'weight'].map((step) => `petSub/create/${step}`)

const blank: PetDraft = {
  avatarUrl: '', petName: '', petType: 1, varietyType: '', sex: '', isSterilization: '', isMarried: '0',
  birthDate: '', homeDate: '', weight: 0,
}

/** The new pet, as far as it is known. It lives in memory alone: without a name nothing has been said yet. */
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
