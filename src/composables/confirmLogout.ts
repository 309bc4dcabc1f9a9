import { showModal } from '@/platform/dialogs'
import { useUserStore } from '@/store/modules/user'

/** Asks the user whether to log out, and does so if they confirm. Returns whether they are logged out. */
export async function confirmLogout(): Promise<boolean> {
  const isConfirmed = await showModal({ content: '确认退出吗?', confirmText: '确认', cancelText: '点错了', canDismiss: true, isDangerous: true })
  if (isConfirmed) await useUserStore().logout()
  return isConfirmed
}
