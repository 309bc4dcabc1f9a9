import type { Family } from '../../family.ts'

export default {
  /** Searches are counted by the operator; nothing here reads them. */
  add: (): void => {},
} satisfies Family
