import { showModal } from './dialogs'
import { canAskForNotifications } from './notifications'

/** The texts that explain how to find each settings screen, because a browser can't open these screens. */
const ways = {
  app: '请点击浏览器地址栏左侧的图标，在网站设置中允许所需的权限',
  notifications: '请点击浏览器地址栏左侧的图标，在网站设置中允许通知',
  location: '请在手机的系统设置中打开定位服务',
  network: '请检查手机的无线网络或移动数据是否已打开',
}
/** Returns whether the app was opened from the home screen. There is no address bar then, so the texts in `installed` apply. */
const isInstalled = () => matchMedia('(display-mode: standalone)').matches
const installed: Partial<typeof ways> = { app: '请在手机的系统设置中找到本应用，允许所需的权限', notifications: '请在手机的系统设置中找到本应用，允许通知' }

/** Explains how to open a settings screen. For "notifications", shows the permission prompt instead, if the browser still allows this. */
export async function openSettings(screen: keyof typeof ways): Promise<void> {
  if (screen === 'notifications' && canAskForNotifications()) await Notification.requestPermission()
  else await showModal({ title: '提示', content: (isInstalled() && installed[screen]) || ways[screen], confirmText: '知道了', hasCancel: false })
}
