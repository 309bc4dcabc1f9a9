import { onMounted } from 'vue'
import { store, type AfterSaleItem } from '@/areas/mall/afterSaleStore'
import { goback } from '@/utils/navigation'

/** The bought item that a page is about. After a reload nobody knows it any more, and the page closes. */
export function handedItem(): AfterSaleItem | null {
  const item = store.order
  onMounted(() => item || goback())
  return item
}
