import type { ProductGroupKey } from '../../../src/api/shopGoods.ts'
import { page, type Family } from '../../family.ts'
import { skusOf } from '../../records/goods.ts'
import { shopBy, shopToRun } from '../../records/shops.ts'
import { specNameIn, specs, specsOf } from '../../records/specs.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

export default {
  /** The specs of a product. All of its variants have the same specs, so they are read from the first one. */
  byProductIdList({ input }): ProductGroupKey[] {
    const [first] = skusOf(input.text('productId'))
    const names = first?.groupSpace.split(';').map((pair) => pair.split(':')[0] ?? '') ?? []
    return first?.groupKeyId.split('_').map((id, place) => ({ id, name: names[place] ?? '' })) ?? []
  },

  /** The specs of the seller's own shop, latest first. */
  myGroupKeyList({ input, userId }): ProductGroupKey[] {
    const own = specsOf(shopBy(userId)?.id ?? '').filter(({ name }) => name.includes(input.text('name').trim()))
    return page(own.toReversed(), input).map(({ id, name }) => ({ id, name }))
  },
  /** Creates a spec, or returns the existing one with this name. */
  addMy({ input, userId }): string {
    const told = { shopId: shopToRun(userId).id, name: specNameIn(input) }
    return (madeBefore(specs.all(), told) ?? specs.put({ ...told, id: newId() })).id
  },
} satisfies Family
