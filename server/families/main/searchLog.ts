import type { Family } from '../../family.ts'

export default {
  /** Does nothing: only a real operator counts searches. */
  add: (): void => {},
} satisfies Family
