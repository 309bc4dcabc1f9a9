import { shallowReactive } from 'vue'
import type { OrderItem } from '@/api/order'
import { openPage } from '@/platform/pageStack'
import type { Yuan } from '@/utils/money'

/** A bought item for which the buyer requests a refund or writes a review. */
export interface AfterSaleItem {
  orderId: string
  orderItemId: string
  price: Yuan
  productImage: string
  productName: string
  productSkuName?: string
  goodNum: number
}

/** Passes the item to the forms for refunds and reviews, so set `order` before you open one of them. After a reload, `order` is null. */
export const store = shallowReactive<{ order: AfterSaleItem | null; /** 1: the buyer keeps the goods, or hasn't received them. 2: the buyer returns the goods first. */ type: 1 | 2 | null }>({
  order: null,
  type: null,
})

const itemOf = ({ id, orderId, currentunitprice, quantity, productImage, productName, productSkuName }: OrderItem): AfterSaleItem => ({
  orderId, orderItemId: id, price: currentunitprice, goodNum: quantity,
  productImage, productName, productSkuName,
})

/** Opens the first page of a refund request ("type"), or the form for a review ("comment"). */
export function openAfter(form: 'type' | 'comment', line: OrderItem) {
  store.order = itemOf(line)
  openPage(`pagesSub/mall/after/${form}`)
}
