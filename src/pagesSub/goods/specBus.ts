import { shallowRef } from 'vue'
import type { ShopSku } from '@/api/shopGoods'

/**
 * The specs and variants of the goods that a seller is editing. The goods form fills them in, and the pages for specs and for variants change
 * them.
 */

/** A spec, such as colour, with its values. */
export interface SpecNode extends SpecValue {
  leaf: SpecValue[]
}

export interface SpecValue {
  id: string
  value: string
}

/** The prices, stock and sales of goods or of one variant. */
export type Filled = Pick<ShopSku, 'price' | 'stock' | 'originalPrice' | 'totalSales'>
type Merge<Item> = (held: Item, fresh: Item) => Item

let specs: SpecNode[] = []
let rows: ShopSku[] = []
/** The variants with the unsaved changes from the pages for specs and for variants. For new goods, the form stores them in its draft. */
export const openRows = shallowRef<ShopSku[]>()

/** True once the goods form has filled in the specs. After a reload, it is false, so the pages for specs and for variants close. */
let isHandedOver = false
export const hasGoods = () => isHandedOver

export function clearBus(): void {
  specs = []
  rows = []
}

/** Adds the stored variants, and all specs and values that they contain. */
export function initBus(stored: readonly ShopSku[] = []): void {
  isHandedOver = true
  const nodes = new Map(specs.map((spec) => [spec.id, spec]))
  for (const row of stored) {
    const spaceList = row.groupSpace.split(';').map((pair) => {
      const [name = '', value = ''] = pair.split(':')
      return { name, value }
    })
    rows.push({ ...row, spaceList })
    const values = row.groupValId.split('_')
    for (const [place, id] of row.groupKeyId.split('_').entries()) {
      const { name, value } = spaceList[place] ?? { name: '', value: '' }
      const valueId = values[place] ?? ''
      const node = nodes.get(id) ?? { id, value: name, leaf: [] }
      nodes.set(id, node)
      if (!node.leaf.some((leaf) => leaf.id === valueId)) node.leaf.push({ id: valueId, value })
    }
  }
  specs = [...nodes.values()]
}

export const cloneSpec = (): SpecNode[] => specs.map((spec) => ({ ...spec, leaf: spec.leaf.map((leaf) => ({ ...leaf })) }))
export const cloneDetail = (): ShopSku[] => rows.map((row) => ({ ...row }))

const assign = <Item extends object>(held: Item, fresh: Item): Item => ({ ...held, ...fresh })

export function mixSpec(fresh: readonly SpecNode[], merge: Merge<SpecNode> = assign): void {
  specs = mixed(specs, fresh, ({ id }) => id, merge)
}

/** Replaces the variants. By default, a variant that still exists keeps the values that the seller has typed for it. */
export function mixDetail(fresh: readonly ShopSku[], merge: Merge<ShopSku> = fillEmpty): void {
  rows = mixed(rows, fresh, ({ groupValId }) => groupValId, merge)
}

function mixed<Item>(held: readonly Item[], fresh: readonly Item[], keyOf: (item: Item) => string, merge: Merge<Item>): Item[] {
  const known = new Map(held.map((item) => [keyOf(item), item]))
  return fresh.map((item) => {
    const before = known.get(keyOf(item))
    return before ? merge(before, item) : item
  })
}

function fillEmpty(held: ShopSku, fresh: ShopSku): ShopSku {
  return { ...fresh, ...(Object.fromEntries(Object.entries(held).filter(([, value]) => isFilled(value))) as Partial<ShopSku>) }
}

const blank: Filled = { originalPrice: '', price: '', stock: '', totalSales: '' }

/** Returns a row for each combination of values, for example: red S, red M, blue S, blue M. */
export function createDetail(tree: readonly SpecNode[], defaults: Filled = blank): ShopSku[] {
  if (!tree.length) return []
  const groupKeyId = tree.map(({ id }) => id).join('_')
  const combinations = tree.reduce<SpecNode['leaf'][]>((begun, { leaf }) => begun.flatMap((combination) => leaf.map((value) => [...combination, value])), [[]])
  return combinations.map((combination) => {
    const spaceList = combination.map(({ value }, place) => ({ name: tree[place]?.value ?? '', value }))
    return {
      groupKeyId,
      groupSpace: spaceList.map(({ name, value }) => `${name}:${value}`).join(';'),
      groupValId: combination.map(({ id }) => id).join('_'),
      spaceList,
      ...defaults,
    }
  })
}

const isFilled = (value: unknown) => value !== undefined && value !== null && value !== ''
/** Returns whether the price and the stock are filled in. 0 counts as filled in. */
export const checkDetail = ({ price, stock }: ShopSku): boolean => isFilled(price) && isFilled(stock)
export const checkAll = (all: readonly ShopSku[] = []): boolean => all.length > 0 && all.every(checkDetail)
