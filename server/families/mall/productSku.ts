import type { ProductSku } from '../../../src/api/goods.ts'
import type { Family } from '../../family.ts'
import { skuInfoOf, skusOf } from '../../records/goods.ts'

export default {
  /** Returns the variants of a product. If `groupKeyId` isn't empty, returns only the variants with these specs. */
  getBySkuKeyIdList({ input }): ProductSku[] {
    const specs = input.text('groupKeyId')
    return skusOf(input.text('productId')).filter((sku) => !specs || sku.groupKeyId === specs).map(skuInfoOf)
  },
} satisfies Family
