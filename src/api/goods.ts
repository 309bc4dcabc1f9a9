import type { Yuan } from '@/utils/money'
import type { Blank } from './filled'
import { change, get, post, rows } from './mallAjax'
import { parsed, withIds, type MediaItem, type Paging } from './records'

/** What the mall sells, as buyers see it. */
export interface Product {
  id: string
  name: string
  price: Yuan
  /** The struck list price, shown where there is one. */
  originalPrice?: Yuan
  stock: number
  totalSales: number
  mainimage: string
  /** Pictures for the head of its page, and before them its one video. */
  subimages: ProductMedia[]
  /** Addresses joined by commas; where there are some, they stand in place of `subimages`. */
  secondimage?: string
  /** HTML. */
  detail: string
  specifications?: string
  growthStage?: string
  /** How long it keeps. */
  exp?: string
  commentCount: number
  /** None for goods without a shop. */
  shopId?: string
  /** For each piece. */
  postage?: Yuan
  /** From this amount on the goods travel free. */
  noPostage?: Yuan | null
  customs?: Yuan
}

export type ProductMedia = MediaItem & { type: 'img' | 'video'; duration?: number }

/** What cards show of it. */
export type ProductCard = Pick<Product, 'id' | 'name' | 'price' | 'originalPrice' | 'mainimage'>

/** One combination of spec values. Its three joined texts name the same specs in the same order. */
export interface ProductSku {
  id: string
  /** Ids of the specs, joined by "_". */
  groupKeyId: string
  /** Ids of their values, joined by "_". */
  groupValId: string
  /** "颜色:红;尺寸:S" */
  groupSpace: string
  stock: number
  price: Yuan
  originalPrice?: Yuan
  mainimage?: string
}

export interface Category {
  id: string
  name: string
  image: string
}

export interface CategoryGroup {
  id: string
  name: string
  /** Its title in the mall. */
  type: string
  list: Category[]
}

export interface ProductComment {
  id: string
  userName: string
  avatarUrl: string
  content: string
  /** Local date and time, or seconds. */
  createDate: string | number
}

/** How a list of goods is ordered; without it, as the server likes. */
export interface GoodSort {
  order: 'ASC' | 'DESC'
  value: 'total_sales' | 'create_date' | 'price'
}

interface GoodsQuery extends Paging {
  categoryId?: string
  order?: GoodSort['order']
  sort?: GoodSort['value']
}

/** The height of a card is reckoned from its name. */
const blankCard: Blank<ProductCard> = { name: '' }

export const categories = () => rows<CategoryGroup>('/category/groupList', { pageNo: 1 }, { list: [] })
export const allCategory = () => rows<Pick<Category, 'id' | 'name'>>('/category/listAll')
/** The best sellers and the newest goods. */
export const homeRecommendType = () => post<{ sales: ProductCard[]; date: ProductCard[] }>('/product/homeRecommendType', {}, { sales: [], date: [] })
export const homeRecommend = ({ key, categoryId, order, sort, pageNo = 1, pageSize = 10 }: GoodsQuery & { key?: string } = {}) =>
  rows<ProductCard>('/product/homeRecommend', { productName: key, categoryId, order, sort, pageNo, pageSize }, blankCard)
export const search = ({ productName, shopId, categoryId, order, sort, pageNo = 1, pageSize = 10 }: GoodsQuery & { productName?: string; shopId?: string }) =>
  rows<ProductCard>('/product/search', { productName, shopId, categoryId, order, sort, pageNo, pageSize }, blankCard)
export const fetchShopGoods = ({ key, shopId, categoryId, order, sort, pageNo = 1, pageSize = 10 }: GoodsQuery & { key?: string; shopId: string }) =>
  rows<ProductCard>('/product/getByShopList', { productName: key, shopId, categoryId, order, sort, pageNo, pageSize }, blankCard)

export async function getById(id: string): Promise<Product> {
  const { subimages, ...product } = await get<Omit<Product, 'subimages'> & { subimages?: string }>('/product/getById', { id }, { totalSales: 0, commentCount: 0 })
  return { ...product, subimages: parsed<ProductMedia[]>(subimages) ?? [] }
}
export const getBySkuKeyIdList = (productId: string) => rows<ProductSku>('/productSku/getBySkuKeyIdList', { productId })
export const productGroups = (productId: string) => rows<{ id: string; name: string }>('/productGroupKey/byProductIdList', { productId })
export const productSkus = (productId: string, groupKeyId: string) => rows<ProductSku>('/productSku/getBySkuKeyIdList', { productId, groupKeyId })

/** Some servers write `name` for `userName`. */
export async function getByProductIdList(id: string, pageSize = 10, pageNo = 1): Promise<ProductComment[]> {
  const comments = await rows<ProductComment & { name?: string }>('/productComment/byProductIdList', { id, pageSize, pageNo }, { createDate: Number })
  return withIds(comments, pageNo).map(({ name = '', ...comment }) => ({ ...comment, userName: comment.userName || name }))
}

interface NewComment {
  orderId: string
  orderItemId: string
  content: string
  score: number
  logisticsScore: number
  serviceScore: number
}
export const addProductComment = ({ orderId, orderItemId, content, score, logisticsScore, serviceScore }: NewComment) =>
  change('/productComment/add', { orderId, orderItemId, content, score, logisticsScore, serviceScore })
