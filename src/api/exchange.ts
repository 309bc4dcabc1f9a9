import type { UserReceiveAddr } from './address'
import { change, post, rows } from './mainAjax'
import type { Paging } from './records'

/** Something that can be had for cans. */
export interface ExchangeGoods {
  exchangeGoodsId: string
  goodsName: string
  image: string
  /** Its price in grams of cans. */
  canNumber: number
  /** What it is worth elsewhere, in yuan. */
  goodsMoney?: number
  /** How often it was taken, by everybody, and how often it can be. */
  exchangeCount?: number
  maxCount: number
  /** HTML: what whoever takes it should know. */
  content?: string
}

/** Something that the user took, on its way to them. */
export interface ExchangeGoodsLog extends Pick<UserReceiveAddr, 'userName' | 'mobile' | 'province' | 'city' | 'district' | 'address'> {
  id: string
  goodsName: string
  goodsImage: string
  /** Grams of cans. */
  price: number
  createDate: string
  /** Who brings it. */
  logistics?: string
  /** Set once it was sent. */
  logisticsNum?: string
}

/** Whether there is something left. */
export const isOpen = ({ exchangeCount = 0, maxCount }: ExchangeGoods) => exchangeCount < maxCount

/** Paid in cans. */
const inCans = 2

export const goods = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ExchangeGoods>('/exchangeGoods/listV2', { pageNo, pageSize }, { maxCount: 0 })
export const fetchGoodInfo = (id: string) => post<ExchangeGoods>('/exchangeGoods/byId', { id }, { maxCount: 0 })
/** Gives the id of the new record. */
export const exchange = ({ id, type = inCans, addressId }: { id: string; type?: number; addressId: string }) =>
  change<string>('/exchangeGoods/exchangeV2', { id, payType: type, userAddrId: addressId }, String)
export const fetchMyLogs = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ExchangeGoodsLog>('/exchangeGoodsLog/myList', { pageNo, pageSize }, { price: Number })
export const fetchLogById = (id: string) => post<ExchangeGoodsLog>('/exchangeGoodsLog/byIdInfo', { id }, { price: Number })
