import { appEvents } from '@/appEvents'
import { useSpending } from '@/composables/useSpending'
import { useWalletStore } from '@/store/modules/wallet'

/** Takes cents out of the wallet, or puts them in where they are negative. Whoever shows its bills hears of it. */
export function useMoneyMove() {
  const wallet = useWalletStore()
  const spend = useSpending({
    balance: () => wallet.cents,
    setBalance: (cents) => wallet.setCatMoney(cents / 100),
    read: wallet.fetchAssets,
  })
  return async (cents: number, send: () => Promise<unknown>) => {
    await spend(cents, send)
    appEvents.emit('wallet_reset_incomes')
  }
}
