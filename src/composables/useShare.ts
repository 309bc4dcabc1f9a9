import { toValue, type Component, type MaybeRefOrGetter } from 'vue'
import type { MsgType } from '@/api/imMessage'
import { H5_BASE } from '@/config'
import { openFetched, stillHere } from '@/platform/layers'
import { readFile } from '@/platform/localFiles'
import { hideLoading, showLoading, toast } from '@/platform/notices'
import { openPage } from '@/platform/pageStack'
import { shareWithSystem } from '@/platform/share'
import { systemInfo } from '@/platform/system'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import { copy } from '@/utils/device'
import { useAction } from './useAction'

export interface Shared {
  /** The shared text, without markup. */
  summary: string
  /** The page that the shared link opens, such as "/pages/dynamicInfo/index?busId=7". */
  route: string
  /** The URL of a picture. */
  cover?: string
  /** The message for chats in the app. Without it, the item can't be sent to chats. */
  message?: ChatShare
  /** True if the text, the cover and the chat message aren't shared, because the item hasn't passed its review. */
  isVeiled?: boolean
}

export interface ChatShare {
  msgType: MsgType
  content: string
  extras: object
}

/** An additional button in the share sheet, such as report, delete or poster. */
export interface ShareAbility {
  icon: Component
  title: string
  run: () => unknown
}

export type ShareChoice = 'inner' | 'link' | 'system' | ShareAbility

/** The picture that is shared for items without a cover. */
const appIcon = './icon-512.png'

/** The ways to share an item. `open` shows a sheet in which the user chooses one of them. */
export function useShare(told: MaybeRefOrGetter<Shared>) {
  const shared = (): Shared => {
    const all = toValue(told)
    return all.isVeiled ? { summary: '', route: all.route } : all
  }
  const choosing = useAction()
  const link = () => H5_BASE + shared().route

  const copyLink = () => copy(link())

  async function toSystem() {
    const { summary, cover } = shared()
    const isHere = stillHere()
    try {
      // Pictures are only shared on iPhones.
      const picture = systemInfo.platform === 'ios' ? await (cover ? fetchCover(cover) : readFile(appIcon).then(asCover, () => undefined)) : undefined
      if (isHere()) await shareWithSystem({ summary, href: link(), picture })
    } catch (error) {
      const hasLeft = error instanceof Error && error.name === 'AbortError'
      if (!hasLeft) toast('分享失败')
    }
  }

  function toFriends() {
    const { message } = shared()
    if (message) forward(message)
  }

  async function open(ability: ShareAbility[] = []) {
    let choice: ShareChoice | undefined
    await choosing.run(async () => {
      const openInner = Boolean(shared().message)
      choice = await openFetched<ShareChoice>(import('@/components/ShareSheet.vue'), { openInner, openLink: true, ability })
    })
    if (typeof choice === 'object') choice.run()
    else if (choice) await { inner: toFriends, link: copyLink, system: toSystem }[choice]()
  }

  return { open, copyLink, toSystem, toFriends }
}

async function fetchCover(address: string): Promise<File> {
  showLoading('分享准备中...')
  try {
    return asCover(await readFile(address))
  } finally {
    hideLoading()
  }
}

function asCover(picture: Blob): File {
  return new File([picture], `cover.${picture.type.replace(/.*\//, '')}`, { type: picture.type })
}

/** Opens the page where the user chooses chats for the message, and shows whether it was sent. */
export function forward(message: ChatShare): void {
  useUserStore().loginGuard()
  const page = openPage('chatSub/relay/index')
  page?.emit('init_msg', message)
  page?.on('relay_success', async () => {
    await delay(500)
    toast('转发成功', { icon: 'success' })
  })
  page?.on('relay_fail', async ({ retDesc, message: reason }) => {
    await delay(500)
    toast(retDesc || reason || '转发失败')
  })
}
