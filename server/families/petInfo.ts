import type { Family } from '../family.ts'
import { petsOf } from '../pets.ts'

export default {
  /** The user's own pets. */
  list: ({ userId }) => ({ list: petsOf(userId) }),
} satisfies Family
