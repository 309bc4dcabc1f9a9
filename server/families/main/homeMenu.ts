import type { HomeMenu } from '../../../src/api/home.ts'
import type { Family } from '../../family.ts'
import { homeMenus, mallMenus } from '../../seed/banners.ts'

export default {
  /** Business type 2 is the mall, anything else the community. */
  list: ({ input }): HomeMenu[] => (input.number('businessType', 1) === 2 ? mallMenus : homeMenus),
} satisfies Family
