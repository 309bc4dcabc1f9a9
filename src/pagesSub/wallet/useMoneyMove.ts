import { appEvents } from '@/appEvents'
import { useSpending } from '@/composables/useSpending'
import { useWalletStore } from '@/store/modules/wallet'

/** Returns a function that takes money out of the wallet. A negative amount in `cents` adds money. */
export function useMoneyMove() {
  const wallet = useWalletStore()
  const spend = useSpending({
    name: 'wallet',
    balance: () => wallet.cents ?? 0,
    setBalance: (cents) => wallet.setCatMoney(cents / 100),
    read: wallet.fetchAssets,
  })
  return <Told extends object>(cents: number, send: (told: Told) => Promise<unknown>, told: Told) =>
    // Loads the balance and the bills again, even after a failure: the money may have moved although the response was lost.
    spend(cents, send, told).finally(() => appEvents.emit('wallet_reset_incomes'))
}
