import type { ProductGroupKey, ProductGroupVal } from '../../src/api/shopGoods.ts'
import { meant, refuseUnless, type Input } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { isRunBy } from './shops.ts'

/** A property in which the variants of goods differ, such as their size. */
interface Spec extends ProductGroupKey {
  shopId: string
}

interface SpecValue extends ProductGroupVal {
  specId: string
}

export const specs = table<Spec>('spec', (spec) => spec.id)
export const specValues = table<SpecValue>('specValue', (value) => value.id)

export const specsOf = gathered(specs, (spec) => spec.shopId)
export const valuesOf = gathered(specValues, (value) => value.specId)

export const ownSpec = (id: string, userId: string) => meant(specs.get(id), ({ shopId }) => isRunBy(shopId, userId), '该规格不存在')

/** Reads the name of a spec or a value. The name can't contain ":" or ";", because these separate the names in "颜色:红;尺寸:S". */
export function specNameIn(input: Input): string {
  const name = input.text('name').trim()
  refuseUnless(name, '请输入规格')
  refuseUnless(!/[:;]/.test(name), '不能含有特殊字符')
  return name
}
