import { appEvents } from '@/appEvents'
import { useSpending } from '@/composables/useSpending'
import { useWalletStore } from '@/store/modules/wallet'

/**
 * Returns a function that takes money out of the wallet, or adds money if `cents` is negative. Then the balance and the bills are loaded
 * again, even after a failure: the server may have moved the money although its response was lost.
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
