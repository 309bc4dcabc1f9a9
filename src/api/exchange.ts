import type { UserReceiveAddr } from './address'
import { change, post, rows } from './mainAjax'
import type { Paging } from './records'

/** Goods that users can get for cans. */
export interface ExchangeGoods {
  exchangeGoodsId: string
  goodsName: string
  image: string
  /** The price in grams of cans. */
  canNumber: number
  /** The usual price in yuan. */
  goodsMoney?: number
  /** The number of pieces that users have already ordered. `maxCount` is the total number of pieces. */
  exchangeCount?: number
  maxCount: number
  /** Notes for the user, as HTML. */
  content?: string
}

/** An order that the user has paid in cans, with the delivery address. */
export interface ExchangeGoodsLog extends Pick<UserReceiveAddr, 'userName' | 'mobile' | 'province' | 'city' | 'district' | 'address'> {
  id: string
  goodsName: string
  goodsImage: string
  /** The price in grams of cans. */
  price: number
  createDate: string
  /** The delivery company. */
  logistics?: string
  /** The tracking number, set once the goods were sent. */
  logisticsNum?: string
}

/** Returns whether there are pieces left. */
export const isOpen = ({ exchangeCount = 0, maxCount }: ExchangeGoods) => exchangeCount < maxCount

/** The `payType` for cans. */
const inCans = 2

export const goods = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ExchangeGoods>('/exchangeGoods/listV2', { pageNo, pageSize }, { maxCount: 0 })
export const fetchGoodInfo = (id: string) => post<ExchangeGoods>('/exchangeGoods/byId', { id }, { maxCount: 0 })
/** Orders goods and pays with cans. Returns the id of the order. */
export const exchange = ({ id, type = inCans, addressId }: { id: string; type?: number; addressId: string }) =>
  change<string>('/exchangeGoods/exchangeV2', { id, payType: type, userAddrId: addressId }, String)
export const fetchMyLogs = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ExchangeGoodsLog>('/exchangeGoodsLog/myList', { pageNo, pageSize }, { price: Number })
export const fetchLogById = (id: string) => post<ExchangeGoodsLog>('/exchangeGoodsLog/byIdInfo', { id }, { price: Number })
