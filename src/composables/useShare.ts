import { toValue, type Component, type MaybeRefOrGetter } from 'vue'
import { H5_BASE } from '@/config'
import { isBuilt } from '@/pageTable'
import { openLayer } from '@/platform/layers'
import { showToast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { shareWithSystem } from '@/platform/share'
import { useUserStore } from '@/store/modules/user'
import { copy, delay, toast } from '@/utils/common'

export interface Shared {
  /** What the share says, as plain words. */
  summary: string
  /** The page that shows it: "/pages/dynamicInfo/index?busId=7". */
  route: string
  /** The chat message that friends in the app get. */
  message?: ChatShare
}

export interface ChatShare {
  msgType: number
  content: string
  extras: object
}

/** What the share sheet offers besides sharing: report, delete, poster ... */
export interface ShareAbility {
  icon: Component
  title: string
  run: () => unknown
}

export type ShareChoice = 'inner' | 'link' | 'system' | ShareAbility

const relay = '/chatSub/relay/index'

/** Every way to share one thing; `open` lets the user choose. */
export function useShare(shared: MaybeRefOrGetter<Shared>) {
  const link = () => H5_BASE + toValue(shared).route

  const copyLink = () => copy(link())

  async function toSystem() {
    try {
      await shareWithSystem({ summary: toValue(shared).summary, href: link() })
    } catch (error) {
      const hasLeft = error instanceof Error && error.name === 'AbortError'
      if (!hasLeft) toast('分享失败')
    }
  }

  function toFriends() {
    const { message } = toValue(shared)
    if (message) forward(message)
  }

  async function open(ability: ShareAbility[] = []) {
    const { default: ShareSheet } = await import('@/components/ShareSheet.vue')
    const openInner = Boolean(toValue(shared).message) && isBuilt(relay)
    const choice = await openLayer<ShareChoice>(ShareSheet, { openInner, openLink: true, ability })
    if (typeof choice === 'object') choice.run()
    else if (choice) await { inner: toFriends, link: copyLink, system: toSystem }[choice]()
  }

  return { open, copyLink, toSystem, toFriends }
}

/** Lets the user choose the chats that get a message, and tells how it went. */
export function forward(message: ChatShare): void {
  useUserStore().loginGuard()
  const page = openPage(relay)
  page?.emit('init_msg', message)
  page?.on('relay_success', async () => {
    await delay(500)
    showToast('转发成功', { icon: 'success' })
  })
  page?.on<{ retDesc?: string; message?: string }>('relay_fail', async ({ retDesc, message: reason }) => {
    await delay(500)
    toast(retDesc || reason || '转发失败')
  })
}
