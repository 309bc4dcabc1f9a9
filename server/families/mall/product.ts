import type { GoodSort, ProductCard } from '../../../src/api/goods.ts'
import { page, type Family, type Input } from '../../family.ts'
import { goods, goodsCardOf, goodsOnSale, isOnSale, offerOf, productOf, type Goods, type SentProduct } from '../../records/goods.ts'
import { shops } from '../../records/shops.ts'
import { categoryNameOf, isWithin } from '../../seed/mall/categories.ts'

const highlights = 10

export default {
  getById: ({ input }): SentProduct => productOf(goodsOnSale(input.text('id'))),
  homeRecommend: ({ input }): ProductCard[] => list(input),
  search: ({ input }): ProductCard[] => list(input),
  getByShopList: ({ input }): ProductCard[] => list(input),
  homeRecommendType(): Record<'sales' | 'date', ProductCard[]> {
    const onSale = goods.all().filter(isOnSale)
    const first = (value: GoodSort['value']): ProductCard[] => ordered(onSale, value, 'DESC').slice(0, highlights).map(goodsCardOf)
    return { sales: first('total_sales'), date: first('create_date') }
  },
} satisfies Family

function list(input: Input): ProductCard[] {
  return page(sorted(found(input), input), input).map(goodsCardOf)
}

/** Every word that was typed stands in the goods' name, its category's or its shop's. */
function found(input: Input): Readonly<Goods>[] {
  const [shopId, categoryId] = [input.text('shopId'), input.text('categoryId')]
  const words = input.text('productName').toLowerCase().split(/\s+/)
  return goods.all().filter((one) => {
    const text = `${one.name} ${categoryNameOf(one.categoryId)} ${shops.get(one.shopId)?.shopName}`.toLowerCase()
    const isAskedFor = (!shopId || one.shopId === shopId) && (!categoryId || isWithin(one.categoryId, categoryId))
    return isAskedFor && isOnSale(one) && words.every((word) => text.includes(word))
  })
}

const sortKeys: Record<GoodSort['value'], (one: Readonly<Goods>) => number> = {
  total_sales: (one) => one.totalSales,
  create_date: (one) => one.createDate,
  price: (one) => offerOf(one).price,
}

/** Without a wish what shops recommend comes first. */
function sorted(rows: Readonly<Goods>[], input: Input): Readonly<Goods>[] {
  const key = Object.keys(sortKeys).find((name) => name === input.text('sort')) as GoodSort['value'] | undefined
  return key ? ordered(rows, key, input.text('order')) : rows.sort((one, other) => other.isRecommend - one.isRecommend)
}

function ordered(rows: Readonly<Goods>[], key: GoodSort['value'], order: string): Readonly<Goods>[] {
  const sign = order === 'ASC' ? 1 : -1
  return rows
    .map((row) => ({ row, value: sortKeys[key](row) }))
    .sort((one, other) => sign * (one.value - other.value))
    .map(({ row }) => row)
}
