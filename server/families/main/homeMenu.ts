import type { HomeMenu } from '../../../src/api/home.ts'
import type { Family } from '../../family.ts'
import { mallMenus } from '../../seed/banners.ts'

export default {
  /** Business type 2 is the mall, the only page that asks. */
  list: ({ input }): HomeMenu[] => (input.number('businessType', 1) === 2 ? mallMenus : []),
} satisfies Family
