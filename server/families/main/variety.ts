import type { PetVariety, Variety } from '../../../src/api/variety.ts'
import type { Family } from '../../family.ts'
import { varieties } from '../../varieties.ts'

export default {
  /** `id` is the type of pet: 1 cat, 2 dog, 3 other. */
  petVariety({ input }): PetVariety {
    const { hot = '', all = {} } = varieties[input.text('id')] ?? {}
    const groups = Object.entries(all).map(([letter, names]) => ({ letter, data: names.split(' ').map((name): Variety => ({ index: letter, name })) }))
    const known = groups.flatMap(({ data }) => data)
    return { hotVatiety: hot.split(' ').flatMap((name) => known.filter((variety) => variety.name === name)), allVatiety: groups }
  },
} satisfies Family
