import type { Family } from '../../family.ts'

export default {
  /** Does nothing: this backend has no statistics of searches. */
  add: (): void => {},
} satisfies Family
