import { loadOnce } from '@/utils/loadOnce'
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

export const getAllSpecies = loadOnce((petType: number | string = 1) =>
  post<PetVariety>('/variety/petVariety', { id: petType }, { hotVatiety: [], allVatiety: [{ data: [] }] }),
)
