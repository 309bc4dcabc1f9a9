import { tosEnum } from '@/api/notice'
import { openPage, topPage, type PageQuery } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'

/** The data of a notification. It determines which page, if any, opens when the user taps the notification. */
export interface PushPayload {
  busType: number | string
  busId?: string | number
  /** For a chat message: the id of the chat, and its type (1: a group, 2: one person). */
  cId?: string | number
  cType?: number
}

interface Target {
  route: string
  query?: (busId: string, userId: string) => PageQuery
  /** True if the event may change the user's own record, for example the number of fans. */
  needsUser?: boolean
}

const notices = 99
const targets: Record<string | number, Target> = {
  [notices]: { route: 'pagesSub/notice/notice' },
  [tosEnum.dynamic]: { route: 'pages/dynamicInfo/index', query: (busId) => ({ busId }) },
  [tosEnum.article]: { route: 'pages/home/article/index', query: (id) => ({ id }) },
  [tosEnum.comment]: { route: 'pagesSub/notice/comment' },
  [tosEnum.like]: { route: 'pagesSub/notice/interact' },
  [tosEnum.follow]: { route: 'pagesSub/user/fans', query: (_, id) => ({ id }), needsUser: true },
  [tosEnum.answer]: { route: 'pagesSub/forum/solution/detail', query: (id) => ({ id }), needsUser: true },
  [tosEnum.question]: { route: 'pagesSub/forum/question/detail', query: (id) => ({ id }), needsUser: true },
}
const rooms: Record<number, string> = { 1: 'chatSub/room/multi', 2: 'chatSub/room/single' }

/** Opens the page that belongs to a tapped notification, if there is one. */
export async function handlePush(payload: PushPayload): Promise<void> {
  const { busType, busId = '', cType = 0 } = payload
  if (busType === 'IM') {
    await delay(500)
    const route = rooms[cType]
    const id = String(payload.cId ?? '')
    const isOpen = topPage()?.route === route && topPage()?.query.id === id
    if (route && !isOpen) openPage(route, { id })
    return
  }
  const target = targets[busType]
  if (!target) {
    if (String(busType) !== String(tosEnum.pet)) console.warn('未知的业务类型', busType)
    return
  }
  const user = useUserStore()
  if (target.needsUser) user.reload()
  openPage(target.route, target.query?.(String(busId), user.userId))
}
