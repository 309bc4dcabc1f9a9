import { showModal } from '@/platform/dialogs'
import { useUserStore } from '@/store/modules/user'

/** Asks the user whether to log out, and logs them out if they confirm. Returns true in this case. */
export async function confirmLogout(): Promise<boolean> {
  const isConfirmed = await showModal({ content: '确认退出吗?', confirmText: '确认', cancelText: '点错了', canDismiss: true, isDangerous: true })
  if (isConfirmed) await useUserStore().logout()
  return isConfirmed
}
