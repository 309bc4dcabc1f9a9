import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { appEvents } from '@/appEvents'
import * as api from '@/api/wallet'
import { toCents } from '@/utils/money'
import { followSession } from './user'

export const useWalletStore = defineStore('wallet', () => {
  /** Empty until the wallet is loaded. */
  const assets = shallowRef<Partial<api.UserWallet>>({})
  const cents = computed(() => (assets.value.catMoney === undefined ? undefined : toCents(assets.value.catMoney)))

  /**
   * `asked` is the number of the latest request. Responses to requests with a number below `shown` are ignored, because newer data is
   * already shown.
   */
  let asked = 0
  let shown = 0
  async function fetchAssets() {
    const turn = (asked += 1)
    const record = await api.assets()
    if (turn < shown) return record
    shown = turn
    assets.value = { ...record }
    return record
  }

  /** Changes the shown balance. Responses to earlier requests are then ignored, because their balance may be outdated. */
  function setCatMoney(catMoney: number) {
    shown = asked + 1
    assets.value = { ...assets.value, catMoney }
  }

  const look = () => void fetchAssets().catch((error: unknown) => console.warn('Could not load the wallet', error))
  appEvents.on('wallet_reset_incomes', look)
  followSession(() => {
    look()
    return () => (assets.value = {})
  })

  return { assets, cents, fetchAssets, setCatMoney }
})
