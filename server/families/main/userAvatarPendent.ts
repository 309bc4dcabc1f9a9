import type { PendantCatalogue } from '../../../src/api/pendant.ts'
import type { Family } from '../../family.ts'
import { pendants } from '../../seed/gifts.ts'

export default {
  groupList: (): PendantCatalogue => pendants,
} satisfies Family
