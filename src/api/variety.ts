import { post } from './mainAjax'

export interface Variety {
  /** The first letter of how it is spoken. */
  index: string
  name: string
}

/** The server writes both names so. */
export interface PetVariety {
  hotVatiety: Variety[]
  allVatiety: { letter: string; data: Variety[] }[]
}

const known = new Map<string, PetVariety>()

/** The varieties of one type of pet, asked for once while the app runs. */
export async function getAllSpecies(petType: number | string = 1): Promise<PetVariety> {
  const held = known.get(String(petType))
  if (held) return held
  const varieties = await post<PetVariety>('/variety/petVariety', { id: petType }, { hotVatiety: [], allVatiety: [{ data: [] }] })
  known.set(String(petType), varieties)
  return varieties
}
