import { report, reporting } from '@/composables/itemActions'
import { useShare } from '@/composables/useShare'
import { chooseAction, type MenuAction } from '@/platform/dialogs'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { targets } from '@/utils/complain'
import { openUser } from '@/utils/navigation'
import type { Circle } from './useCircle'

export const administration = 'pagesSub/circle/index'

/** Returns a function that opens the menu of a circle. */
export function useCircleMenu(circle: Circle) {
  const user = useUserStore()
  const { id } = circle
  const share = useShare(() => ({ summary: circle.name, route: `/pages/circle/detail?id=${id}`, cover: circle.cover }))

  return () => {
    const { userId = '', isJoin } = circle.info ?? {}
    const isOwner = userId === user.userId
    const actions: (MenuAction | false | undefined)[] = [
      { title: '分享', run: () => share.open(reporting(targets.circle, id)) },
      circle.isRun && { title: '管理圈子', run: () => openPage(administration, { id }) },
      !isOwner && { title: '联系圈主', run: () => openUser(userId) },
      !isOwner && isJoin && { title: '退出圈子', run: circle.quit },
      !isOwner && { title: '举报', isDangerous: true, run: () => report(targets.circle, id) },
    ]
    return chooseAction(actions.filter((action) => !!action))
  }
}
