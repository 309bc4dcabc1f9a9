import type { ShopInfo } from '../../../src/api/shop.ts'
import type { Family } from '../../family.ts'
import { openShop, shopInfoOf } from '../../records/shops.ts'

export default {
  /** What everybody may see of a shop. */
  getPortalShopInfo: ({ input }): ShopInfo => ({ ...shopInfoOf(openShop(input.text('id'))), failMessage: '', shopPhotosList: [] }),
} satisfies Family
