import { onScopeDispose } from 'vue'
import { homePath } from '@/config'
import { onNetworkChange, readNetworkType } from '@/platform/network'
import { usePage } from '@/platform/page'
import { replacePage, topPage } from '@/platform/pageStack'
import { systemInfo } from '@/platform/system'

/**
 * On iOS, opens the home page again when the network becomes available, unless another page covers the home page. Otherwise, the page would
 * stay empty after the first start on an iPhone in China, because there the user must first allow network access.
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
