import { shallowRef } from 'vue'
import type { ShopSku } from '@/api/shopGoods'

/**
 * The specs of the goods that are being edited, and a row for each combination of their values. It lasts as long as the app:
 * the goods editor fills it before it opens the specs, whose pages work on copies and bring them back when they are saved.
 */
export interface SpecNode extends SpecValue {
  leaf: SpecValue[]
}

export interface SpecValue {
  id: string
  value: string
}

/** The fields that a seller fills in. */
export type Filled = Pick<ShopSku, 'price' | 'stock' | 'originalPrice' | 'totalSales'>
type Merge<Item> = (held: Item, fresh: Item) => Item

let specs: SpecNode[] = []
let rows: ShopSku[] = []
/** The rows as the open pages show them, saved or not: a phone may end the app meanwhile, and only the goods have a draft. */
export const openRows = shallowRef<ShopSku[]>()

/** Whether an editor has handed over its goods. After a reload none has. */
let isHandedOver = false
export const hasGoods = () => isHandedOver

export function clearBus(): void {
  specs = []
  rows = []
}

/** Adds stored rows, and the specs that they tell of in their order. */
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

/** Rows whose combination is gone go too. What was typed for the others stays, unless `merge` says otherwise. */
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

/** A row for each combination of values; those of the last spec change from row to row. */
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
/** Whether it can be sold: 0 is a price and a stock too. */
export const checkDetail = ({ price, stock }: ShopSku): boolean => isFilled(price) && isFilled(stock)
export const checkAll = (all: readonly ShopSku[] = []): boolean => all.length > 0 && all.every(checkDetail)
