import { exchange, type ExchangeGoods } from '@/api/exchange'
import { tellElsewhere } from '@/composables/leavePage'
import { onNextPerson } from '@/composables/onNextPerson'
import { useAction } from '@/composables/useAction'
import { useSpending } from '@/composables/useSpending'
import { showModal } from '@/platform/dialogs'
import { usePage } from '@/platform/page'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** Lets the user buy goods with cans. The user first confirms the exchange, and then chooses an address. */
export function useExchange() {
  const page = usePage()
  const user = useUserStore()
  const spend = useSpending()
  const action = useAction()

  /** The goods whose exchange the user has confirmed. Cleared when a different user logs in, so that choosing an address then buys nothing. */
  let wanted: ExchangeGoods | undefined
  onNextPerson(() => (wanted = undefined))

  async function start(goods: ExchangeGoods) {
    if (!(await showModal({ content: '您确认兑换该商品吗?' }))) return
    wanted = goods
    openPage('pagesSub/address/address', { from: 'exchange' })?.on('pickAddress', ({ id }) => wanted && take(wanted, id))
  }

  async function take({ exchangeGoodsId: id, canNumber }: ExchangeGoods, addressId: string) {
    let record: string | undefined
    const isTaken = await action.run(async () => (record = await spend(canNumber, exchange, { id, addressId })), { failure: '兑换失败' })
    if (!isTaken) return
    user.reload()
    if (!page.isSeen) return tellElsewhere('兑换成功，可在“兑换记录”中查看', 'success')
    if (!(await showModal({ content: '兑换成功', confirmText: '查看订单', hasCancel: false }))) return
    // If the server has booked the exchange but its response was lost, the id of the exchange is unknown. So the list of all exchanges
    // opens instead.
    if (record) openPage('pagesSub/exchange/logDetail', { id: record })
    else openPage('pagesSub/exchange/logList')
  }

  return { action, start }
}
