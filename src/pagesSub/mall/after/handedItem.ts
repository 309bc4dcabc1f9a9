import { onMounted } from 'vue'
import { store, type AfterSaleItem } from '@/areas/mall/afterSaleStore'
import { leavePage } from '@/composables/leavePage'
import { onNextPerson } from '@/composables/onNextPerson'
import { usePage } from '@/platform/page'
import { goback } from '@/utils/navigation'

/** Returns the bought item that the page is about. After a reload there is no item, so the page closes. */
export function handedItem(): AfterSaleItem | null {
  const page = usePage()
  const item = store.order
  onMounted(() => item || goback())
  onNextPerson(() => void leavePage(page))
  return item
}
