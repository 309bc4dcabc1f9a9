import { ref, watch } from 'vue'
import { appEvents } from '@/appEvents'
import IM, { connectEnum } from '@/IM'
import { clearDC, userDB } from '@/IM/dataCenter'
import { origin2Ins } from '@/IM/User'
import { onNetworkChange } from '@/platform/network'
import { clearNotifications } from '@/platform/notifications'
import { followSession, useUserStore } from '../user'

/** A part of the chat store that holds data of the logged-in user. */
interface Part {
  begin?: (userId: string) => void
  end: () => void
}

/** Connects to the chat server while a user is logged in. When a session starts or ends, calls `begin` or `end` of all parts, in order. */
export function createSession(parts: Part[]) {
  const user = useUserStore()
  const online = ref(false)
  let hasBegun = false

  IM.events.on('status', (status) => (online.value = status === connectEnum.online))
  appEvents.on('appShow', () => IM.oneHeart())
  onNetworkChange((type) => type !== 'none' && IM.oneHeart())
  watch(
    () => user.userInfo,
    (info) => info.userId && userDB.set(info.userId, origin2Ins({ ...info, userId: info.userId })),
    { immediate: true },
  )
  followSession(() => {
    loginChat().catch((reason: unknown) => console.warn('Could not connect to the chat server', reason))
    return logoutChat
  })

  /** Connects to the chat server. The first call of a session also restores the stored chats. */
  async function loginChat() {
    const { token, userId } = user
    if (!token || !userId) throw new Error('用户未登录,不能创建聊天')
    if (!hasBegun) for (const part of parts) part.begin?.(userId)
    hasBegun = true
    const answer = await IM.login({ token, userId })
    if (!answer) throw new Error('连接失败')
    return answer
  }

  /** Disconnects from the chat server and removes the user's chats from memory. */
  function logoutChat() {
    IM.logout()
    clearDC()
    for (const part of parts) part.end()
    hasBegun = false
    void clearNotifications()
  }

  return { online, loginChat, logoutChat }
}
