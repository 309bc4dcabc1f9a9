import type { Order, OrderItem } from '@/api/order'
import type { OrderRefund } from '@/api/refund'
import { orderDetail } from '@/api/shopOrder'
import { fetchRefundDetail, stateEnum } from '@/api/shopRefund'

interface Sale extends Order {
  orderItem: (OrderItem & { refund?: OrderRefund })[]
}

/** An order of the user's shop, with what its buyer wants the money back for. */
export async function loadSale(id: string): Promise<Sale> {
  const order = await orderDetail({ id })
  const withRefund = async (line: OrderItem) => ({ ...line, refund: line.refundId ? await fetchRefundDetail(line.refundId).catch(() => undefined) : undefined })
  return { ...order, orderItem: await Promise.all(order.orderItem.map(withRefund)) }
}

/** The request that waits for the shop's answer. Whoever sends the goods all the same may lose them and the money. */
export const waitingRefund = (sale?: Sale) => sale?.orderItem.find(({ refund }) => refund?.refundSts === stateEnum.pending)?.refund
