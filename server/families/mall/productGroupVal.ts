import type { ProductGroupVal } from '../../../src/api/shopGoods.ts'
import { page, type Family } from '../../family.ts'
import { freshName, ownSpec, specValues, valuesOf } from '../../records/specs.ts'
import { newId } from '../../tables.ts'

export default {
  /** The latest first. */
  getByKeyIdList({ input, userId }): ProductGroupVal[] {
    const known = valuesOf(ownSpec(input.text('id'), userId).id).filter(({ value }) => value.includes(input.text('name').trim()))
    return page(known.toReversed(), input).map(({ id, value }) => ({ id, value }))
  },
  addMy({ input, userId }): string {
    const { id: specId } = ownSpec(input.text('groupKeyId'), userId)
    const value = freshName(input.text('name'), valuesOf(specId).map((known) => known.value))
    return specValues.put({ id: newId(), specId, value }).id
  },
} satisfies Family
