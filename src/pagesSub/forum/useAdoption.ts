import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { useAction } from '@/composables/useAction'
import { showModal } from '@/platform/dialogs'
import { adopt } from './solution/api'

/** Returns a function that lets the asker accept an answer, after a confirmation. */
export function useAdoption(question: () => QuestionInfo | undefined) {
  const action = useAction()

  return async ({ id, userName }: Pick<QuestionReply, 'id' | 'userName'>): Promise<void> => {
    if (action.isBusy || !(await showModal({ content: `确认采纳${userName}的回答吗?`, cancelText: '考虑一下', canDismiss: true }))) return
    if (await action.run(() => adopt(id), { loading: '' })) Object.assign(question() ?? {}, { replyId: id })
  }
}
