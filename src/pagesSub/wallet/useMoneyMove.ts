import { appEvents } from '@/appEvents'
import { useSpending } from '@/composables/useSpending'
import { useWalletStore } from '@/store/modules/wallet'

/**
 * Returns a function that takes money out of the wallet, or adds it if `cents` is negative; see `useSpending`. Afterwards the balance
 * and the bills are loaded again, also after a failure, since the money may have been moved all the same.
 */
export function useMoneyMove() {
  const wallet = useWalletStore()
  const spend = useSpending({
    name: 'wallet',
    balance: () => wallet.cents ?? 0,
    setBalance: (cents) => wallet.setCatMoney(cents / 100),
    read: wallet.fetchAssets,
  })
  return <Told extends object>(cents: number, send: (told: Told) => Promise<unknown>, told: Told) =>
    spend(cents, send, told).finally(() => appEvents.emit('wallet_reset_incomes'))
}
