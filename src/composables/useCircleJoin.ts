import { join as askToJoin, quit as leave, type CircleInfo } from '@/api/circle'
import { t } from '@/i18n'
import { showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { openLogin } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'
import { useAction } from './useAction'

/** An earlier request of this user still waits. */
const isWaiting = '300001'

/**
 * The way into a circle and out of it, as its own page and its theme offer it. Both give whether that has changed what the user
 * is there: where those who run a circle let people in, joining only asks for it.
 */
export function useCircleJoin(circleOf: () => Pick<CircleInfo, 'id' | 'isJoinAuth'> | undefined) {
  const user = useUserStore()
  const action = useAction()

  async function join(): Promise<boolean> {
    const circle = circleOf()
    if (!circle || action.isBusy) return false
    if (!user.isLogin) {
      openLogin()
      return false
    }
    const { id, isJoinAuth } = circle
    if (isJoinAuth && !(await showModal({ title: '入圈申请', content: '该圈子加入需管理员审核', confirmText: '申请' }))) return false

    const hasAsked = await action.run(async () => {
      try {
        await askToJoin(id)
        toast(isJoinAuth ? '申请成功,等待审核' : t('topic.joinSuccess'), { icon: isJoinAuth ? 'none' : 'success' })
      } catch (error) {
        if (!isRefusal(error, isWaiting)) throw error
        void showModal({ title: '提示', content: '您已提交申请，待管理员审核', confirmText: '确认', hasCancel: false })
      }
    })
    return hasAsked === true && !isJoinAuth
  }

  async function quit(): Promise<boolean> {
    const circle = circleOf()
    return !!circle && (await action.run(() => leave(circle.id))) === true
  }

  return { action, join, quit }
}
