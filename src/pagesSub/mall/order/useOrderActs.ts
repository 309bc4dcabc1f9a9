import { cancel, orderEnum, receipt, type Order } from '@/api/order'
import { useAction } from '@/composables/useAction'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'

/** What a buyer can do with an order besides paying it. `change` shows what has become of it. */
export function useOrderActs(id: () => string, change: (values: Partial<Order>) => void) {
  const action = useAction()

  async function cancelOrder() {
    if (!(await showModal({ content: '真的要取消订单吗?', isDangerous: true }))) return
    if (!(await action.run(() => cancel(id())))) return
    change({ status: orderEnum.cancelled })
    toast('取消成功', { icon: 'success' })
  }

  async function receive() {
    if (!(await action.run(() => receipt(id())))) return
    change({ status: orderEnum.received })
    toast('收货成功')
  }

  return { action, cancelOrder, receive }
}
