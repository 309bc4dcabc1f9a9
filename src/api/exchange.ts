import { rows } from './mainAjax'
import type { Paging } from './records'

/** Something that can be had for cans. */
export interface ExchangeGoods {
  exchangeGoodsId: string
  goodsName: string
  image: string
  /** Its price in grams of cans. */
  canNumber: number
}

export const goods = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<ExchangeGoods>('/exchangeGoods/listV2', { pageNo, pageSize })
