import { shallowReactive } from 'vue'
import { applyTypes, type OrderRefund } from '@/api/refund'

/** The refund request for the answer page, set by the previous page. Null after a reload: the answer page then closes. */
export const store = shallowReactive<{ refund: OrderRefund | null }>({ refund: null })

export const applyTypeF = (applyType: number) => applyTypes[applyType] ?? ''
