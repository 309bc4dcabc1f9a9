import { shallowReactive } from 'vue'
import { applyTypes, type OrderRefund } from '@/api/refund'

/** The refund request that the seller answers. It is set before an answer page opens. After a reload it is null, and the page closes. */
export const store = shallowReactive<{ refund: OrderRefund | null }>({ refund: null })

export const applyTypeF = (applyType: number) => applyTypes[applyType] ?? ''
