import { appEvents } from '@/appEvents'
import { useSpending } from '@/composables/useSpending'
import { useWalletStore } from '@/store/modules/wallet'

/** Takes cents out of the wallet, or puts them in where they are negative, as `useSpending` does. Whoever shows its bills hears of it, also where nobody knows how it went. */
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
