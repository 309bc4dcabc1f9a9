import { loadOnce } from '@/utils/loadOnce'
import { post } from './mainAjax'

export interface Variety {
  /** The first letter of the name in pinyin. */
  index: string
  name: string
}

/** The breeds of cats, dogs or other pets. Don't correct the misspelled field names: the server uses them. */
export interface PetVariety {
  hotVatiety: Variety[]
  allVatiety: { letter: string; data: Variety[] }[]
}

export const getAllSpecies = loadOnce((petType: number | string = 1) =>
  post<PetVariety>('/variety/petVariety', { id: petType }, { hotVatiety: [], allVatiety: [{ data: [] }] }),
)
