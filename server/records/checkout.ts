import { refuseUnless } from '../family.ts'
import { madeBefore } from '../repeats.ts'
import { newId } from '../tables.ts'
import { now, timeText } from '../times.ts'
import { shoppingOf, type Address } from './addresses.ts'
import { choiceOf, countSales, goodsOnSale, skusOf, takeStock, type Goods } from './goods.ts'
import { linesOf, orderLines, orders, ordersMadeWith, type Order, type OrderLine } from './orders.ts'

/** One line of the order that a buyer wants to place. The request contains no price, because the server uses the shop's price. */
export interface Wish {
  productId: string
  productSkuId: string
  quantity: number
  remark: string
}

type Priced = Pick<OrderLine, 'productId' | 'price' | 'quantity'> & Pick<Goods, 'postage' | 'noPostage'>

/**
 * Returns the postage and the total in cents. Unless postage is free, it is charged for each piece. If several lines contain variants of the
 * same goods, only the first line can cost postage.
 */
export function sumOf(lines: readonly Priced[]): { postage: number; payment: number } {
  const firsts = lines.filter(({ productId }, place) => lines.findIndex((line) => line.productId === productId) === place)
  const isFree = ({ price, quantity, noPostage }: Priced) => noPostage !== null && price * quantity >= noPostage
  const postage = firsts.reduce((sum, line) => sum + (isFree(line) ? 0 : line.postage * line.quantity), 0)
  return { postage, payment: lines.reduce((sum, { price, quantity }) => sum + price * quantity, postage) }
}

/**
 * How long an equal order counts as a repeated request after a lost response, in seconds. For a repeated request, `placeOrders` returns the
 * existing orders and creates no new ones, unless an existing order was already paid or cancelled.
 */
const patience = 120

/** Creates one order for each shop and reduces the stock. */
export function placeOrders(address: Readonly<Address>, wishes: readonly Wish[], time = now()): readonly Readonly<Order>[] {
  refuseUnless(wishes.length, '请先选购商品')
  const { userId } = address
  const request = JSON.stringify([shoppingOf(address), wishes])
  const former = madeBefore(orders.all(), { userId, request }, patience)
  const made = ordersMadeWith(former?.mergedId ?? '')
  if (made.length && made.every(({ status }) => status === 10)) return made

  const mergedId = newId()
  const bought = wishes.map(take)
  for (const shopId of new Set(bought.map(({ goods }) => goods.shopId))) {
    const ofShop = bought.filter(({ goods }) => goods.shopId === shopId)
    const { id } = orders.put({
      id: newId(),
      orderNo: numberAt(time, orders.all().length),
      userId, shopId, mergedId, request, status: 10,
      ...sumOf(ofShop.map(({ line, goods }) => ({ ...goods, ...line }))),
      shopping: shoppingOf(address),
      remark: '',
      createDate: time,
    })
    for (const { line } of ofShop) orderLines.put({ ...line, id: newId(), orderId: id })
  }
  return ordersMadeWith(mergedId)
}

/** Reduces the stock and returns the line for the order. */
function take({ productId, productSkuId, quantity, remark }: Wish): { line: Omit<OrderLine, 'id' | 'orderId'>; goods: Readonly<Goods> } {
  const goods = goodsOnSale(productId)
  refuseUnless(Number.isInteger(quantity) && quantity > 0, '请填写正确的数量')
  const rows = skusOf(productId)
  const sku = rows.find(({ id }) => id === productSkuId)
  refuseUnless(sku || !(rows.length || productSkuId), `“${goods.name}”的规格已变化，请重新选择`)
  takeStock(productId, productSkuId, quantity)
  const line = {
    productId, productSkuId, quantity, remark,
    productName: goods.name,
    productImage: sku?.mainimage || goods.mainimage,
    productSkuName: sku ? choiceOf(sku) : '',
    price: (sku ?? goods).price,
  }
  return { line, goods }
}

/** Marks an order as paid and counts its goods as sold. */
export function notePayment(order: Readonly<Order>, payplatForm?: number): void {
  orders.put({ ...order, status: 20, payplatForm, paymentDate: now() })
  for (const { productId, quantity } of linesOf(order.id)) countSales(productId, quantity)
}

/** Returns a new number for an order or a refund. It consists of the time and the last three digits of `count`. */
export function numberAt(time: number, count: number): string {
  return timeText(time).replaceAll(/\D/g, '') + String(count % 1000).padStart(3, '0')
}
