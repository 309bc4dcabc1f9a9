import type { Yuan } from '@/utils/money'
import type { Blank } from './filled'
import { change, get, post, rows } from './mallAjax'
import { parsed, withIds, type MediaItem, type Paging } from './records'

/** Goods in the mall, as buyers see them. */
export interface Product {
  id: string
  name: string
  price: Yuan
  /** The former price, shown crossed out. */
  originalPrice?: Yuan
  stock: number
  totalSales: number
  mainimage: string
  /** The pictures at the top of the goods page, and the video if there is one. */
  subimages: ProductMedia[]
  /** Picture URLs joined by commas. If set, these are shown instead of `subimages`. */
  secondimage?: string
  /** HTML. */
  detail: string
  specifications?: string
  growthStage?: string
  /** The shelf life. */
  exp?: string
  commentCount: number
  /** Missing for goods that belong to no shop. */
  shopId?: string
  /** The delivery cost for each piece. `postageOf` in `areas/mall/sums` has the exceptions. */
  postage?: Yuan
  /** Delivery is free for an order line that costs at least this much. */
  noPostage?: Yuan | null
  customs?: Yuan
}

export type ProductMedia = MediaItem & { type: 'img' | 'video'; duration?: number }

/** The fields that a goods card shows. */
export type ProductCard = Pick<Product, 'id' | 'name' | 'price' | 'originalPrice' | 'mainimage'>

/** A variant of goods, with one value for each spec, such as "red" for the colour. All `group…` fields list the specs in the same order. */
export interface ProductSku {
  id: string
  /** The ids of the specs, joined by "_". */
  groupKeyId: string
  /** The ids of the values, joined by "_". */
  groupValId: string
  /** The names of the specs and their values, such as "颜色:红;尺寸:S". */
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
  /** The title of the group on the page of all categories. */
  type: string
  list: Category[]
}

export interface ProductComment {
  id: string
  userName: string
  avatarUrl: string
  content: string
  /** A local date and time, or seconds since 1970. */
  createDate: string | number
}

/** The sort order of a goods list. If a request has no sort order, the server chooses one. */
export interface GoodSort {
  order: 'ASC' | 'DESC'
  value: 'total_sales' | 'create_date' | 'price'
}

interface GoodsQuery extends Paging {
  categoryId?: string
  order?: GoodSort['order']
  sort?: GoodSort['value']
}

/** The default values for cards. The name must exist, because the height of a card is calculated from it. */
const blankCard: Blank<ProductCard> = { name: '' }

export const categories = () => rows<CategoryGroup>('/category/groupList', { pageNo: 1 }, { list: [] })
export const allCategory = () => rows<Pick<Category, 'id' | 'name'>>('/category/listAll')
/** Returns the best-selling goods (`sales`) and the newest goods (`date`). */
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

/** Returns the comments on goods. Some servers send `name` instead of `userName`. */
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
