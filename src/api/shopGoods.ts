import { locked } from '@/utils/locked'
import type { Product, ProductMedia, ProductSku } from './goods'
import { change, post, rows } from './mallAjax'
import { parsed, type Flag, type Paging } from './records'

/** Goods as their seller sees them. */
export interface ShopProduct extends Product {
  subtitle?: string
  categoryId: string
  categoryName: string
  isRecommend: Flag
  /** 1 on sale, 2 not on sale. */
  status: number
  skuList: ShopSku[]
}

/** The fields that the seller's list of goods shows. */
export type ShopProductRow = Pick<ShopProduct, 'id' | 'name' | 'mainimage' | 'price' | 'stock' | 'totalSales' | 'status'>

/** A variant in the seller's form. A number that isn't filled in yet is ''. */
export interface ShopSku extends Omit<ProductSku, 'id' | 'stock'> {
  /** Missing until the variant is saved. */
  id?: string
  stock: number | string
  totalSales?: number | string
  /** The same specs and values as in `groupSpace`, but as a list. Empty if the server hasn't sent it. */
  spaceList: { name: string; value: string }[]
  checked?: boolean
}

/** A spec of the seller's goods, such as the size. */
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
/** Returns the id of the spec with this name. Creates the spec if it doesn't exist. */
export const addSpec = (name: string) => post<string>('/productGroupKey/addMy', { name }, String)
/** Returns the id of the value with this name in a spec. Creates the value if it doesn't exist. */
export const addSpecValue = ({ id, name }: { id: string; name: string }) => post<string>('/productGroupVal/addMy', { groupKeyId: id, name }, String)
/** Returns the values of one spec. */
export const getSpecValues = ({ id, key, pageNo = 1, pageSize = 10 }: Paging & { id: string; key: string }) =>
  rows<ProductGroupVal>('/productGroupVal/getByKeyIdList', { id, name: key, pageNo, pageSize })

/** Goods as they are sent to the server. If the goods have variants, `skuList` contains the price and stock of each variant. */
export type GoodsForm = Partial<Omit<ShopProduct, 'subimages' | keyof Counted>> & Partial<Counted> & { subimages: string }
/** These numbers can be '' in the seller's form. */
type Counted = Record<'stock' | 'totalSales', number | string>

export const addGood = locked((goods: GoodsForm) => change('/product/add', goods))
export const updateGood = locked((goods: GoodsForm & { id: string }) => change('/product/update', goods))
export const updateGoodStatus = locked(({ id, status }: { id: string; status: number }) => change('/product/upStatus', { id, status }))
