import { onMounted } from 'vue'
import { store, type AfterSaleItem } from '@/areas/mall/afterSaleStore'
import { goback } from '@/utils/navigation'

/** Returns the bought item that the page is about. After a reload there is no item, so the page closes. */
export function handedItem(): AfterSaleItem | null {
  const item = store.order
  onMounted(() => item || goback())
  return item
}
