import { createEmitter } from '@/platform/emitter'

/** What the pages of a shop's orders tell each other. */
export const event = createEmitter<{
  /** The seller's own remark on an order. */
  setRemark: { id: string; remark: string }
  sentGood: void
  /** Where this order goes has changed. */
  setAddress: string
}>()
