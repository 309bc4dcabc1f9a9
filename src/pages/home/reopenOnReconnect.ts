import { onScopeDispose } from 'vue'
import { homePath } from '@/config'
import { onNetworkChange, readNetworkType } from '@/platform/network'
import { usePage } from '@/platform/page'
import { replacePage, topPage } from '@/platform/pageStack'
import { systemInfo } from '@/platform/system'

/**
 * An iPhone asks for the right to use the network when the app first needs it, so the first page may have loaded nothing.
 * It starts again when the network comes, unless the user has gone on to another page.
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
