import { isProtect } from '@/api/dynamic'
import { useUserStore } from '@/store/modules/user'

/** Returns true if the item is hidden from the user. Only the author may see an item that hasn't passed its review. */
export function isVeiled(item?: { isCheck?: string; userId: string }): boolean {
  return Boolean(item && isProtect(item.isCheck ?? '') && item.userId !== useUserStore().userId)
}
