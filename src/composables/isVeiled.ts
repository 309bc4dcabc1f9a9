import { isProtect } from '@/api/dynamic'
import { useUserStore } from '@/store/modules/user'

/**
 * Returns true if an item hasn't passed its review and the user isn't its author. The app blurs such an item, and the user can only share
 * its link.
 */
export function isVeiled(item?: { isCheck?: string; userId: string }): boolean {
  return Boolean(item && isProtect(item.isCheck ?? '') && item.userId !== useUserStore().userId)
}
