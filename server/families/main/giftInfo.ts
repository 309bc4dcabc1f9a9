import type { GiftInfo } from '../../../src/api/gift.ts'
import type { Family } from '../../family.ts'
import { gifts } from '../../seed/gifts.ts'

export default {
  list: (): GiftInfo[] => gifts,
} satisfies Family
