import { shallowReactive } from 'vue'
import { applyTypes, type OrderRefund } from '@/api/refund'
import { createEmitter } from '@/platform/emitter'

/** The request that the confirm pages are about, set before one of them opens. It lives in memory alone, so after a reload there is none. */
export const store = shallowReactive<{ refund: OrderRefund | null }>({ refund: null })

export const event = createEmitter<{ /** The seller has done something about a request. */ reinit: void }>()

export const applyTypeF = (applyType: number) => applyTypes[applyType] ?? ''
