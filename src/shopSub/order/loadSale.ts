import type { Order, OrderItem } from '@/api/order'
import type { OrderRefund } from '@/api/refund'
import { orderDetail } from '@/api/shopOrder'
import { fetchRefundDetail, stateEnum } from '@/api/shopRefund'

interface Sale extends Order {
  orderItem: (OrderItem & { refund?: OrderRefund })[]
}

/** Loads an order of the user's shop, with the refund requests for its goods. */
export async function loadSale(id: string): Promise<Sale> {
  const order = await orderDetail({ id })
  const withRefund = async (line: OrderItem) => ({ ...line, refund: line.refundId ? await fetchRefundDetail(line.refundId).catch(() => undefined) : undefined })
  return { ...order, orderItem: await Promise.all(order.orderItem.map(withRefund)) }
}

type SaleLine = Sale['orderItem'][number]

/** Returns whether an item needn't be sent any more, because the seller has agreed to a refund. */
export const isGivenUp = ({ logistics, refund }: SaleLine) =>
  !logistics && (refund?.refundSts === stateEnum.beTransfer || refund?.refundSts === stateEnum.ended)

/** Returns whether the seller has agreed to refunds for all items, so that nothing needs to be sent. */
export const hasNothingToSend = (sale?: Sale) => !!sale?.orderItem.every(isGivenUp)

/** Returns a text such as "已发货". It is empty while the refund request of an unsent item isn't loaded. */
export function sendingOf(line: SaleLine): string {
  if (line.logistics) return '已发货'
  if (line.refundId && !line.refund) return ''
  return isGivenUp(line) ? '退款，无需发货' : '未发货'
}

/** Returns a refund request that the seller should answer before sending the goods, if there is one. */
export const waitingRefund = (sale?: Sale) => sale?.orderItem.find(({ refund }) => refund?.refundSts === stateEnum.pending)?.refund
