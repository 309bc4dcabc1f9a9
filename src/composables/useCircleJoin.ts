import { join as askToJoin, quit as leave, type CircleInfo } from '@/api/circle'
import { t } from '@/i18n'
import { showModal } from '@/platform/dialogs'
import { stillHere } from '@/platform/layers'
import { toast, type NoticeIcon } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { openLogin } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'
import { tellElsewhere } from './leavePage'
import { useAction } from './useAction'
import type { Loading } from './useRecord'

/** The error code that the server returns if the user has already asked to join and is waiting for the approval. */
const isWaiting = '300001'

/** Lets the user join and leave a circle. If an admin must approve new members (`isJoinAuth`), joining only sends a request. */
export function useCircleJoin(record: Loading, circleOf: () => Pick<CircleInfo, 'id' | 'circleName' | 'isJoin' | 'isJoinAuth'> | undefined) {
  const user = useUserStore()
  const action = useAction()

  async function join() {
    const circle = circleOf()
    if (!circle || action.isBusy) return
    if (!user.isLogin) return openLogin()
    const { id, circleName, isJoinAuth } = circle
    if (isJoinAuth && !(await showModal({ title: '入圈申请', content: '该圈子加入需管理员审核', confirmText: '申请' }))) return

    const isHere = stillHere()
    /** Shows a message. If the user has moved on, for example to another page, the message also contains the circle's name. */
    const tell = (message: string, icon?: NoticeIcon) => (isHere() ? toast(message, { icon }) : tellElsewhere(`${circleName}：${message}`, icon))
    await action.run(async () => {
      try {
        await askToJoin(id)
      } catch (error) {
        if (!isRefusal(error, isWaiting)) throw error
        const content = '您已提交申请，待管理员审核'
        return isHere() ? void showModal({ title: '提示', content, confirmText: '确认', hasCancel: false }) : tell(content)
      }
      await record.load()
      const now = circleOf()
      const isIn = now && (now.isJoin || !now.isJoinAuth)
      tell(isIn ? t('topic.joinSuccess') : '申请成功,等待审核', isIn ? 'success' : 'none')
    })
  }

  async function quit() {
    const circle = circleOf()
    if (!circle || action.isBusy || !(await showModal({ title: t('topic.secedeAsk') }))) return
    await action.run(async () => {
      await leave(circle.id)
      await record.load()
    })
  }

  return { action, join, quit }
}
