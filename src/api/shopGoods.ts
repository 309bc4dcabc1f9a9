import { locked } from '@/utils/locked'
import type { Product, ProductMedia, ProductSku } from './goods'
import { change, post, rows } from './mallAjax'
import { parsed, type Flag, type Paging } from './records'

/** What a seller sees of their own goods. */
export interface ShopProduct extends Product {
  subtitle?: string
  categoryId: string
  categoryName: string
  isRecommend: Flag
  /** One of `status`. */
  status: number
  skuList: ShopSku[]
}

/** What the list of them shows. */
export type ShopProductRow = Pick<ShopProduct, 'id' | 'name' | 'mainimage' | 'price' | 'stock' | 'totalSales' | 'status'>

/** A combination as its seller fills it in; what isn't filled in yet is ''. */
export interface ShopSku extends Omit<ProductSku, 'id' | 'stock'> {
  /** None before it was saved. */
  id?: string
  stock: number | string
  totalSales?: number | string
  /** The pairs of `groupSpace`. */
  spaceList: { name: string; value: string }[]
  checked?: boolean
}

/** A spec that a seller's goods come in, such as a size. */
export interface ProductGroupKey {
  id: string
  name: string
}

export interface ProductGroupVal {
  id: string
  value: string
}

export const STATES: Record<string, string> = { 1: '在售', 2: '下架' }
export const status = { on: 1, off: 2, remove: 3 } as const

export const getProductListByUser = ({ state, pageNo = 1, pageSize = 10 }: Paging & { state: string }) =>
  rows<ShopProductRow>('/product/myProductList', { status: state, pageNo, pageSize })

export async function getProductInfo({ id }: { id: string }): Promise<ShopProduct> {
  const { subimages, ...product } = await post<Omit<ShopProduct, 'subimages'> & { subimages?: string }>('/product/getByIdDeta', { id }, { commentCount: 0, skuList: [{ spaceList: [] }] })
  return { ...product, subimages: parsed<ProductMedia[]>(subimages) ?? [] }
}

export const getSpecs = ({ key, pageNo = 1, pageSize = 10 }: Paging & { key: string }) =>
  rows<ProductGroupKey>('/productGroupKey/myGroupKeyList', { name: key, pageNo, pageSize })
/** Both give the new one's id. */
export const addSpec = (name: string) => post<string>('/productGroupKey/addMy', { name }, String)
export const addSpecValue = ({ id, name }: { id: string; name: string }) => post<string>('/productGroupVal/addMy', { groupKeyId: id, name }, String)
/** The values of one spec. */
export const getSpecValues = ({ id, key, pageNo = 1, pageSize = 10 }: Paging & { id: string; key: string }) =>
  rows<ProductGroupVal>('/productGroupVal/getByKeyIdList', { id, name: key, pageNo, pageSize })

/** Goods as they are sent; those with specs have their price and stock in the rows of `skuList`. */
export type GoodsForm = Partial<Omit<ShopProduct, 'subimages' | keyof Counted>> & Partial<Counted> & { subimages: string }
/** '' where nothing was typed. */
type Counted = Record<'stock' | 'totalSales', number | string>

export const addGood = locked((goods: GoodsForm) => change('/product/add', goods))
export const updateGood = locked((goods: GoodsForm & { id: string }) => change('/product/update', goods))
export const updateGoodStatus = locked(({ id, status }: { id: string; status: number }) => change('/product/upStatus', { id, status }))
