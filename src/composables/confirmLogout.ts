import { showModal } from '@/platform/dialogs'
import { useUserStore } from '@/store/modules/user'

/** Logs the user out after a confirmation. Returns false if the user cancels the dialog. */
export async function confirmLogout(): Promise<boolean> {
  const isConfirmed = await showModal({ content: '确认退出吗?', confirmText: '确认', cancelText: '点错了', canDismiss: true, isDangerous: true })
  if (isConfirmed) await useUserStore().logout()
  return isConfirmed
}
