import { onScopeDispose } from 'vue'
import { homePath } from '@/config'
import { onNetworkChange, readNetworkType } from '@/platform/network'
import { usePage } from '@/platform/page'
import { replacePage, topPage } from '@/platform/pageStack'
import { systemInfo } from '@/platform/system'

/**
 * On iPhones, opens the home page again when the network is back, unless the user has opened another page. In China, an iPhone asks for
 * permission to use the network when the app sends its first request. Until the user agrees, the home page can't load anything.
 */
export function reopenOnReconnect(): void {
  if (systemInfo.platform !== 'ios') return
  const page = usePage()
  let isConnected = false
  void readNetworkType().then((type) => (isConnected = type !== 'none'))
  const stop = onNetworkChange((type) => {
    const isBack = !isConnected && type !== 'none'
    isConnected = type !== 'none'
    if (isBack && topPage() === page) replacePage(homePath)
  })
  onScopeDispose(stop)
}
