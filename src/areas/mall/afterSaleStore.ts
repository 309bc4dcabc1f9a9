import { shallowReactive } from 'vue'
import type { OrderItem } from '@/api/order'
import { openPage } from '@/platform/pageStack'
import type { Yuan } from '@/utils/money'

/** A line of an order, as the pages get it on which one sends it back or writes about it. */
export interface AfterSaleItem {
  orderId: string
  orderItemId: string
  price: Yuan
  productImage: string
  productName: string
  productSkuName?: string
  goodNum: number
}

/** What those pages are about: `order` is set before one of them opens. It lives in memory alone, so after a reload there is none. */
export const store = shallowReactive<{ order: AfterSaleItem | null; /** 1 the money alone, 2 the goods go back first. */ type: 1 | 2 | null }>({
  order: null,
  type: null,
})

const itemOf = ({ id, orderId, currentunitprice, quantity, productImage, productName, productSkuName }: OrderItem): AfterSaleItem => ({
  orderId, orderItemId: id, price: currentunitprice, goodNum: quantity,
  productImage, productName, productSkuName,
})

/** Opens the page on which the buyer sends a line back or writes about it. */
export function openAfter(form: 'type' | 'comment', line: OrderItem) {
  store.order = itemOf(line)
  openPage(`pagesSub/mall/after/${form}`)
}
