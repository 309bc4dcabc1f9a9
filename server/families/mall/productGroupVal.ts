import type { ProductGroupVal } from '../../../src/api/shopGoods.ts'
import { page, type Family } from '../../family.ts'
import { ownSpec, specNameIn, specValues, valuesOf } from '../../records/specs.ts'
import { madeBefore } from '../../repeats.ts'
import { newId } from '../../tables.ts'

export default {
  /** Returns the values of a spec that contain the search text, the latest first. */
  getByKeyIdList({ input, userId }): ProductGroupVal[] {
    const known = valuesOf(ownSpec(input.text('id'), userId).id).filter(({ value }) => value.includes(input.text('name').trim()))
    return page(known.toReversed(), input).map(({ id, value }) => ({ id, value }))
  },
  /** Returns the id of the value with this name. Creates the value if it doesn't exist. */
  addMy({ input, userId }): string {
    const told = { specId: ownSpec(input.text('groupKeyId'), userId).id, value: specNameIn(input) }
    return (madeBefore(specValues.all(), told) ?? specValues.put({ ...told, id: newId() })).id
  },
} satisfies Family
