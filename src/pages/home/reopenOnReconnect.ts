import { onScopeDispose } from 'vue'
import { homePath } from '@/config'
import { onNetworkChange, readNetworkType } from '@/platform/network'
import { usePage } from '@/platform/page'
import { replacePage, topPage } from '@/platform/pageStack'
import { systemInfo } from '@/platform/system'

/**
 * Without this, the home page stays empty after the first start on an iPhone in China. There, the user must first allow network access. When the
 * network is available, the home page opens again.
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
