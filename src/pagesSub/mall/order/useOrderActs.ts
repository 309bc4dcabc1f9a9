import { cancel, orderEnum, receipt, type Order } from '@/api/order'
import { useAction } from '@/composables/useAction'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'

/** Lets the buyer cancel an order, or confirm that it has arrived. `change` receives the order's new state. */
export function useOrderActs(order: () => Pick<Order, 'id' | 'status'> | undefined, change: (values: Partial<Order>) => void) {
  const action = useAction()

  async function cancelOrder() {
    const { id = '' } = order() ?? {}
    if (!(await showModal({ content: '真的要取消订单吗?', isDangerous: true }))) return
    if (!(await action.run(() => cancel(id)))) return
    change({ status: orderEnum.cancelled })
    toast('取消成功', { icon: 'success' })
  }

  async function receive() {
    const { id = '', status } = order() ?? {}
    const tooSoon = { title: '商家还没有发货', content: '确认收货后，商品不会再寄出。', confirmText: '确认收货', isDangerous: true }
    if (status === orderEnum.paid && !(await showModal(tooSoon))) return
    if (!(await action.run(() => receipt(id)))) return
    change({ status: orderEnum.received })
    toast('收货成功')
  }

  return { action, cancelOrder, receive }
}
