import type { Order } from '@/api/order'
import { setRemark } from '@/api/shopOrder'
import PromptSheet from '@/components/PromptSheet.vue'
import { openLayer } from '@/platform/layers'

/** Lets the seller write a private note on an order. The buyer can't see it. Returns the saved note, or undefined if the seller cancels. */
export function writeRemark({ id, remark: before }: Order): Promise<string | undefined> {
  const work = (remark: string) => setRemark({ id, remark })
  return openLayer<string>(PromptSheet, { title: '卖家备注', before, placeholder: '请输入卖家备注', limit: 100, confirmText: '确定', canDismiss: true, work })
}
