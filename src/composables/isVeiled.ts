import { isProtect } from '@/api/dynamic'
import { useUserStore } from '@/store/modules/user'

/** What the operator hasn't passed is blurred for everybody but its author, and nothing of it goes out but its link. */
export function isVeiled(item?: { isCheck?: string; userId: string }): boolean {
  return Boolean(item && isProtect(item.isCheck ?? '') && item.userId !== useUserStore().userId)
}
