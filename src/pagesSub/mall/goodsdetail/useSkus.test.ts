import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import type { ProductSku } from '@/api/goods'
import { useSkus } from './useSkus'

/** "颜色:红=1;尺寸:S=12": the specs by name, each with its value and that value's id. */
function row(specs: string, stock: number): ProductSku {
  const parts = specs.split(';').map((each) => /(.+):(.+)=(\d+)/.exec(each)?.slice(1) ?? [])
  return {
    id: specs,
    groupKeyId: parts.map(([name]) => `key-${name}`).join('_'),
    groupValId: parts.map(([, , id]) => id).join('_'),
    groupSpace: parts.map(([name, label]) => `${name}:${label}`).join(';'),
    stock,
    price: 10,
  }
}

/** The last size has an id that the first colour's is a part of. */
const [red, blue, small, middle] = ['颜色:红=1', '颜色:蓝=2', '尺寸:S=3', '尺寸:M=12']
const shirts = [row(`${red};${small}`, 0), row(`${red};${middle}`, 5), row(`${blue};${small}`, 3), row(`${blue};${middle}`, 0)]

const stocksOf = ({ groupList }: ReturnType<typeof useSkus>) => groupList.value.map(({ options }) => options.map(({ label, stock }) => `${label} ${stock}`).join())
function choose(skus: ReturnType<typeof useSkus>, label: string) {
  skus.groupList.value.forEach(({ options }, place) => options.filter((option) => option.label === label).forEach((option) => skus.chooseGroup(option, place)))
}

it('begins with what is there, and each pick tells what is left of the other specs', () => {
  const skus = useSkus(() => shirts)
  expect(skus.pickStr.value).toBe('红/M')
  expect(skus.sku.value?.stock).toBe(5)
  expect(stocksOf(skus)).toEqual(['红 5,蓝 0', 'S 0,M 5'])

  skus.count.value = 4
  choose(skus, 'M')
  expect([skus.pickStr.value, skus.sku.value, skus.count.value]).toEqual(['请选择', undefined, 4])
  expect(stocksOf(skus)).toEqual(['红 5,蓝 3', 'S 0,M 5'])

  choose(skus, '蓝')
  expect(skus.count.value).toBe(1)
  expect(stocksOf(skus)).toEqual(['红 5,蓝 3', 'S 3,M 0'])
  expect(skus.skuCheck).toThrow(/^请选择：尺寸$/)

  choose(skus, 'S')
  expect(skus.sku.value).toMatchObject({ id: `${blue};${small}`, stock: 3 })
  expect(skus.skuCheck).not.toThrow()
})

it('lets nothing be bought that is sold out, and asks for nothing where there are no specs', () => {
  const soldOut = useSkus(() => shirts.map((shirt) => ({ ...shirt, stock: 0 })))
  expect(stocksOf(soldOut)).toEqual(['红 0,蓝 0', 'S 0,M 0'])
  expect(soldOut.skuCheck).toThrow(/^请选择：颜色,尺寸$/)
  const plain = useSkus(() => [])
  expect([plain.skuGroups.value, plain.sku.value]).toEqual([[], undefined])
  expect(plain.skuCheck).not.toThrow()
})

it('keeps the picks when the rows are read again, as long as the shop still has these values', () => {
  const rows = shallowRef(shirts)
  const skus = useSkus(() => rows.value)
  choose(skus, 'M')
  choose(skus, '蓝')
  choose(skus, 'S')
  rows.value = shirts.map((shirt) => ({ ...shirt, price: 8 }))
  expect([skus.pickStr.value, skus.sku.value?.price]).toEqual(['蓝/S', 8])
  rows.value = [row(`${red};${middle}`, 2)]
  expect(skus.pickStr.value).toBe('红/M')
})

it('answers a tap within a frame when three specs make 8000 combinations', () => {
  const spec = (name: string, place: number) => Array.from({ length: 20 }, (_, each) => `${name}:${each}=${place * 20 + each + 1}`)
  const [colours, sizes, tastes] = [spec('颜色', 0), spec('尺寸', 1), spec('口味', 2)]
  const rows = colours.flatMap((colour) => sizes.flatMap((size) => tastes.map((taste) => row([colour, size, taste].join(';'), 1))))
  const skus = useSkus(() => rows)
  const times = Array.from({ length: 9 }, (_, tap) => {
    const start = performance.now()
    choose(skus, String(tap + 1))
    expect(stocksOf(skus)[0]).toMatch(/^0 1,/)
    return performance.now() - start
  })
  expect(Math.min(...times)).toBeLessThan(16)
})
