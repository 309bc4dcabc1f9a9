import { shallowReactive } from 'vue'
import { applyTypes, type OrderRefund } from '@/api/refund'

/** The request that the confirm pages are about, set before one of them opens. It lives in memory alone, so after a reload there is none. */
export const store = shallowReactive<{ refund: OrderRefund | null }>({ refund: null })

export const applyTypeF = (applyType: number) => applyTypes[applyType] ?? ''
