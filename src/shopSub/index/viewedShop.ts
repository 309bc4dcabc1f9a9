import { shallowReactive } from 'vue'
import type { ShopInfo } from '@/api/shop'

/** The shop that one wants to know more of, set before its detail page opens. It lives in memory alone, so after a reload there is none. */
export const state = shallowReactive<{ shopInfo: ShopInfo | null }>({ shopInfo: null })

/** What buyers think of a shop on the whole. */
export function meanScore({ score, serviceScore, logisticsScore }: ShopInfo): number {
  return Math.round(((score + serviceScore + logisticsScore) / 3) * 10) / 10 || 0
}
