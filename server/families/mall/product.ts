import type { GoodSort, ProductCard, ProductSku } from '../../../src/api/goods.ts'
import type { ShopProduct, ShopProductRow } from '../../../src/api/shopGoods.ts'
import { page, refuse, refuseUnless, type Family, type Input } from '../../family.ts'
import { goods, goodsCardOf, goodsOf, goodsOnSale, isOnSale, keepGoods, offerOf, ownGoods, productOf, skuInfoOf, skusOf, type Goods, type SentProduct } from '../../records/goods.ts'
import { isOpen, shopBy, shops, shopToRun } from '../../records/shops.ts'
import { madeBefore } from '../../repeats.ts'
import { categoryNameOf, isWithin } from '../../seed/mall/categories.ts'
import { newId } from '../../tables.ts'
import { now } from '../../times.ts'
import { goodsIn, skusIn } from '../goodsForm.ts'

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

  /** Returns the goods of the seller's own shop, the latest first. An empty status means all goods that aren't deleted. */
  myProductList({ input, userId }): ShopProductRow[] {
    const own = goodsOf(shopBy(userId)?.id ?? '').filter(({ status }) => status !== 3 && ['', String(status)].includes(input.text('status')))
    return page(own.toReversed(), input).map((one) => ({ ...goodsCardOf(one), stock: offerOf(one).stock, totalSales: one.totalSales, status: one.status }))
  },
  getByIdDeta({ input, userId }): SentShopProduct {
    const one = ownGoods(input.text('id'), userId)
    const { categoryId, isRecommend, status } = one
    return { ...productOf(one), categoryId, categoryName: categoryNameOf(categoryId), isRecommend, status, skuList: skusOf(one.id).map(skuInfoOf) }
  },
  add({ input, userId }): void {
    const shop = shopToRun(userId)
    refuseUnless(isOpen(shop), '店铺正在审核中,不能管理商品')
    const told = { shopId: shop.id, ...goodsIn(input), status: statusIn(input) }
    // If equal goods with equal variants were added just before, this is a repeated request after a lost response.
    const known = madeBefore(goods.all(), told)
    if (known && JSON.stringify(skusIn(input, known)) === JSON.stringify(skusOf(known.id))) return

    const blank = { specifications: '', growthStage: '', exp: '', noPostage: null, totalSales: 0 }
    const one: Goods = { ...blank, ...told, id: newId(), createDate: now() }
    keepGoods(one, skusIn(input, one))
  },
  /** Saves the edited goods. Their status isn't changed here, but with `upStatus`. */
  update({ input, userId }): void {
    const one = ownGoods(input.text('id'), userId)
    keepGoods({ ...one, ...goodsIn(input) }, skusIn(input, one))
  },
  upStatus({ input, userId }): void {
    goods.put({ ...ownGoods(input.text('id'), userId), status: statusIn(input) })
  },
} satisfies Family

type SentShopProduct = Omit<ShopProduct, 'subimages' | 'skuList'> & SentProduct & { skuList: ProductSku[] }

function statusIn(input: Input): Goods['status'] {
  return ([1, 2, 3] as const).find((status) => status === input.number('status')) ?? refuse('请选择商品状态')
}

function list(input: Input): ProductCard[] {
  return page(sorted(found(input), input), input).map(goodsCardOf)
}

/** Finds goods on sale. Each word of the search text must occur in their name, their category or, without a `shopId`, the shop's name. */
function found(input: Input): Readonly<Goods>[] {
  const [shopId, categoryId] = [input.text('shopId'), input.text('categoryId')]
  const words = input.text('productName').toLowerCase().split(/\s+/)
  return goods.all().filter((one) => {
    const text = `${one.name} ${categoryNameOf(one.categoryId)} ${shopId ? '' : shops.get(one.shopId)?.shopName}`.toLowerCase()
    const isAskedFor = (!shopId || one.shopId === shopId) && (!categoryId || isWithin(one.categoryId, categoryId))
    return isAskedFor && isOnSale(one) && words.every((word) => text.includes(word))
  })
}

const sortKeys: Record<GoodSort['value'], (one: Readonly<Goods>) => number> = {
  total_sales: (one) => one.totalSales,
  create_date: (one) => one.createDate,
  price: (one) => offerOf(one).price,
}

/** Sorts goods by the request's field `sort`. If it is empty, the goods that shops recommend are moved to the beginning. */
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
