import { isProtect } from '@/api/dynamic'
import { useUserStore } from '@/store/modules/user'

/**
 * Returns true if an item hasn't passed its review and the user isn't its author. Such an item is blurred, and only its link can be shared.
 */
export function isVeiled(item?: { isCheck?: string; userId: string }): boolean {
  return Boolean(item && isProtect(item.isCheck ?? '') && item.userId !== useUserStore().userId)
}
