import { shallowReactive } from 'vue'
import type { ShopInfo } from '@/api/shop'

/** The shop for the detail page, set by the previous page. Null after a reload: the detail page then closes. */
export const state = shallowReactive<{ shopInfo: ShopInfo | null }>({ shopInfo: null })

/** Returns the average of a shop's ratings, with one decimal. */
export function meanScore({ score, serviceScore, logisticsScore }: ShopInfo): number {
  return Math.round(((score + serviceScore + logisticsScore) / 3) * 10) / 10 || 0
}
