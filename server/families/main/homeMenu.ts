import type { HomeMenu } from '../../../src/api/home.ts'
import type { Family } from '../../family.ts'
import { homeMenus, mallMenus } from '../../seed/banners.ts'

export default {
  /** `businessType` 2 means the mall, any other value the community. */
  list: ({ input }): HomeMenu[] => (input.number('businessType', 1) === 2 ? mallMenus : homeMenus),
} satisfies Family
