import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { appEvents } from '@/appEvents'
import * as api from '@/api/wallet'
import { toCents } from '@/utils/money'
import { followSession } from './user'

/** The money of who is logged in, which comes with the first page that shows it. */
export const useWalletStore = defineStore('wallet', () => {
  /** Empty until the server has told. */
  const assets = shallowRef<Partial<api.UserWallet>>({})
  const cents = computed(() => (assets.value.catMoney === undefined ? undefined : toCents(assets.value.catMoney)))

  /** Of two answers the one that was asked for later knows what has changed between them. */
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

  /** No answer that is still on its way knows of it. */
  function setCatMoney(catMoney: number) {
    shown = asked + 1
    assets.value = { ...assets.value, catMoney }
  }

  const look = () => void fetchAssets().catch((error: unknown) => console.warn('The wallet was not read', error))
  appEvents.on('wallet_reset_incomes', look)
  followSession(() => {
    look()
    return () => (assets.value = {})
  })

  return { assets, cents, fetchAssets, setCatMoney }
})
