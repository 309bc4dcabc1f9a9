import { isProtect } from '@/api/dynamic'
import { useUserStore } from '@/store/modules/user'

/** Returns true if the user may not see an item, because it hasn't passed its review and the user isn't its author. */
export function isVeiled(item?: { isCheck?: string; userId: string }): boolean {
  return Boolean(item && isProtect(item.isCheck ?? '') && item.userId !== useUserStore().userId)
}
