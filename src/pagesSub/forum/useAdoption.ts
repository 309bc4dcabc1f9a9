import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { useAction } from '@/composables/useAction'
import { showModal } from '@/platform/dialogs'
import { adopt } from './solution/api'

/** Lets the asker accept one answer, once they are sure. Gives whether it was. */
export function useAdoption(question: () => QuestionInfo | undefined) {
  const action = useAction()

  return async ({ id, userName }: Pick<QuestionReply, 'id' | 'userName'>): Promise<boolean> => {
    if (action.isBusy || !(await showModal({ content: `确认采纳${userName}的回答吗?`, cancelText: '考虑一下', canDismiss: true }))) return false
    if (!(await action.run(() => adopt(id), { loading: '' }))) return false
    Object.assign(question() ?? {}, { replyId: id })
    return true
  }
}
