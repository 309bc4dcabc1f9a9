import type { ProductGroupKey } from '../../../src/api/shopGoods.ts'
import { page, type Family } from '../../family.ts'
import { skusOf } from '../../records/goods.ts'
import { shopBy, shopToRun } from '../../records/shops.ts'
import { specNameIn, specs, specsOf } from '../../records/specs.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

export default {
  /** Returns the specs of a product, such as "尺寸" (size). Reads only the first variant, because all variants have the same specs. */
  byProductIdList({ input }): ProductGroupKey[] {
    const [first] = skusOf(input.text('productId'))
    const names = first?.groupSpace.split(';').map((pair) => pair.split(':')[0] ?? '') ?? []
    return first?.groupKeyId.split('_').map((id, place) => ({ id, name: names[place] ?? '' })) ?? []
  },

  /** Returns the specs of the seller's shop whose names contain the search text, the latest first. */
  myGroupKeyList({ input, userId }): ProductGroupKey[] {
    const own = specsOf(shopBy(userId)?.id ?? '').filter(({ name }) => name.includes(input.text('name').trim()))
    return page(own.toReversed(), input).map(({ id, name }) => ({ id, name }))
  },
  /** Returns the id of the spec with this name. Creates the spec if it doesn't exist. */
  addMy({ input, userId }): string {
    const told = { shopId: shopToRun(userId).id, name: specNameIn(input) }
    return (madeBefore(specs.all(), told) ?? specs.put({ ...told, id: newId() })).id
  },
} satisfies Family
