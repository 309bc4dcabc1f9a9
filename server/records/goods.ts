import type { Product, ProductCard, ProductMedia, ProductSku } from '../../src/api/goods.ts'
import { meant, refuse, refuseUnless } from '../family.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { commentsOn } from './goodsComments.ts'
import { isOpen, isRunBy, shops } from './shops.ts'

/** The price and stock of goods or of one variant. Prices are in cents. */
interface Priced {
  price: number
  /** The former price, or 0 if there is none. */
  originalPrice: number
  stock: number
}

/** Goods of a shop. If they have variants, each variant has its own price and stock, and the price and stock here aren't used. */
export interface Goods extends Priced, Pick<Product, 'id' | 'name' | 'mainimage' | 'detail' | 'totalSales'> {
  shopId: string
  categoryId: string
  subimages: ProductMedia[]
  specifications: string
  growthStage: string
  exp: string
  postage: number
  /** Postage is free for order lines of at least this amount. Null if there is no such amount. */
  noPostage: number | null
  isRecommend: 0 | 1
  /** 1 on sale, 2 not on sale, 3 deleted. */
  status: 1 | 2 | 3
  /** Unix time in seconds. */
  createDate: number
}

export interface Sku extends Priced, Pick<ProductSku, 'id' | 'groupKeyId' | 'groupValId' | 'groupSpace'> {
  productId: string
  mainimage: string
}

export const goods = table<Goods>('goods', (one) => one.id)
export const skus = table<Sku>('sku', (sku) => sku.id)

export const goodsOf = gathered(goods, (one) => one.shopId)
export const skusOf = gathered(skus, (sku) => sku.productId)

export function isOnSale({ status, shopId }: Readonly<Goods>): boolean {
  const shop = shops.get(shopId)
  return status === 1 && !!shop && isOpen(shop)
}

export function goodsOnSale(id: string): Readonly<Goods> {
  const found = goods.get(id)
  return found && isOnSale(found) ? found : refuse(found ? `“${found.name}”已下架` : '该商品已下架')
}

export const ownGoods = (id: string, userId: string) =>
  meant(goods.get(id), ({ status, shopId }) => status !== 3 && isRunBy(shopId, userId), '该商品不存在')

/** Returns the lowest price and the total stock of all variants. If the goods have no variants, returns the goods' own price and stock. */
export function offerOf(one: Readonly<Goods>): Priced {
  const rows = skusOf(one.id)
  const [first = one, ...others] = rows
  const { price, originalPrice } = others.reduce((lowest: Priced, row) => (row.price < lowest.price ? row : lowest), first)
  return { price, originalPrice, stock: rows.length ? rows.reduce((sum, row) => sum + row.stock, 0) : one.stock }
}

const inYuan = ({ price, originalPrice }: Priced) => ({ price: price / 100, originalPrice: originalPrice / 100 })

export function goodsCardOf(one: Readonly<Goods>): ProductCard {
  const { id, name, mainimage } = one
  return { id, name, mainimage, ...inYuan(offerOf(one)) }
}

/** Goods in the form that the app gets: `subimages` is a JSON text. */
export type SentProduct = Omit<Product, 'subimages'> & { subimages: string }

export function productOf(one: Readonly<Goods>): SentProduct {
  const { detail, totalSales, shopId, subimages, specifications, growthStage, exp, postage, noPostage } = one
  return {
    ...goodsCardOf(one),
    detail, totalSales, shopId, specifications, growthStage, exp,
    stock: offerOf(one).stock,
    subimages: JSON.stringify(subimages),
    commentCount: commentsOn(one.id).length,
    postage: postage / 100,
    noPostage: noPostage === null ? null : noPostage / 100,
    customs: 0,
  }
}

/** Returns the name of a variant, such as "原木/大号". */
export const choiceOf = ({ groupSpace }: Readonly<Sku>) => groupSpace.split(';').map((pair) => pair.split(':')[1]).join('/')

export function skuInfoOf(sku: Readonly<Sku>): ProductSku {
  const { id, groupKeyId, groupValId, groupSpace, stock, mainimage } = sku
  return { id, groupKeyId, groupValId, groupSpace, stock, mainimage, ...inYuan(sku) }
}

/** Saves goods and replaces all their variants. */
export function keepGoods(one: Goods, rows: readonly Sku[]): void {
  goods.put(one)
  for (const { id } of skusOf(one.id)) skus.remove(id)
  for (const row of rows) skus.put(row)
}

/** Takes pieces out of the stock, or puts them back if `quantity` is negative. Pieces of a deleted variant can't be put back. */
export function takeStock(productId: string, skuId: string, quantity: number): void {
  const [one, sku] = [goods.get(productId), skus.get(skuId)]
  const stock = ((skuId ? sku : one)?.stock ?? 0) - quantity
  refuseUnless(stock >= 0, `“${one?.name}”库存不足`)
  if (sku) skus.put({ ...sku, stock })
  else if (one && !skuId) goods.put({ ...one, stock })
}

export function countSales(productId: string, quantity: number): void {
  const one = goods.get(productId)
  if (one) goods.put({ ...one, totalSales: one.totalSales + quantity })
}
