import type { Family } from '../../family.ts'
import { skusOf } from '../../records/goods.ts'

export default {
  /** The specs of goods, which all of its rows name alike. */
  byProductIdList({ input }): { id: string; name: string }[] {
    const [first] = skusOf(input.text('productId'))
    const names = first?.groupSpace.split(';').map((pair) => pair.split(':')[0] ?? '') ?? []
    return first?.groupKeyId.split('_').map((id, place) => ({ id, name: names[place] ?? '' })) ?? []
  },
} satisfies Family
