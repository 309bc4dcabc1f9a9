import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import type { ProductSku } from '@/api/goods'
import { useSkus } from './useSkus'

/** Makes a variant from a text such as "颜色:红=1;尺寸:S=12". Each part contains a spec, its value, and the id of the value. */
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

/** The id of size M (12) contains the id of red (1), to test that `useSkus` doesn't mix up these ids. */
const [red, blue, small, middle] = ['颜色:红=1', '颜色:蓝=2', '尺寸:S=3', '尺寸:M=12']
const shirts = [row(`${red};${small}`, 0), row(`${red};${middle}`, 5), row(`${blue};${small}`, 3), row(`${blue};${middle}`, 0)]

const stocksOf = ({ groupList }: ReturnType<typeof useSkus>) => groupList.value.map(({ options }) => options.map(({ label, stock }) => `${label} ${stock}`).join())
function choose(skus: ReturnType<typeof useSkus>, label: string) {
  skus.groupList.value.forEach(({ options }, place) => options.filter((option) => option.label === label).forEach((option) => skus.chooseGroup(option, place)))
}

it('selects a variant that is in stock, and shows the stock of each option for the current selection', () => {
  const skus = useSkus(() => shirts)
  expect(skus.pickStr.value).toBe('红/M')
  expect(skus.sku.value?.stock).toBe(5)
  expect(stocksOf(skus)).toEqual(['红 5,蓝 0', 'S 0,M 5'])

  skus.count.value = 4
  choose(skus, 'M')
  expect(skus.pickStr.value).toBe('请选择')
  expect(skus.sku.value).toBeUndefined()
  expect(skus.count.value).toBe(4)
  expect(stocksOf(skus)).toEqual(['红 5,蓝 3', 'S 0,M 5'])

  choose(skus, '蓝')
  expect(skus.count.value).toBe(1)
  expect(stocksOf(skus)).toEqual(['红 5,蓝 3', 'S 3,M 0'])
  expect(skus.skuCheck).toThrow(/^请选择：尺寸$/)

  choose(skus, 'S')
  expect(skus.sku.value).toMatchObject({ id: `${blue};${small}`, stock: 3 })
  expect(skus.skuCheck).not.toThrow()
})

it('refuses to sell sold-out goods, and needs no selection if there are no variants', () => {
  const soldOut = useSkus(() => shirts.map((shirt) => ({ ...shirt, stock: 0 })))
  expect(stocksOf(soldOut)).toEqual(['红 0,蓝 0', 'S 0,M 0'])
  expect(soldOut.skuCheck).toThrow(/^请选择：颜色,尺寸$/)
  const plain = useSkus(() => [])
  expect(plain.skuGroups.value).toEqual([])
  expect(plain.sku.value).toBeUndefined()
  expect(plain.skuCheck).not.toThrow()
})

it('keeps the selection when the variants are loaded again, as long as its values still exist', () => {
  const rows = shallowRef(shirts)
  const skus = useSkus(() => rows.value)
  choose(skus, 'M')
  choose(skus, '蓝')
  choose(skus, 'S')
  rows.value = shirts.map((shirt) => ({ ...shirt, price: 8 }))
  expect(skus.pickStr.value).toBe('蓝/S')
  expect(skus.sku.value?.price).toBe(8)
  rows.value = [row(`${red};${middle}`, 2)]
  expect(skus.pickStr.value).toBe('红/M')
})

it('updates the stock within one frame for 8000 variants', () => {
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
