import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { isGone } from '@/utils/ajax'
import { getDetailById as getQuestion } from '../question/api'
import { getDetailById } from './api'

export interface LoadedAnswer {
  answer: QuestionReply
  question?: QuestionInfo
  /** True if the question may exist but could not be loaded. */
  isQuestionLost?: boolean
}

interface Wishes {
  /** Loads the latest version from the server, for a form in which the answer is edited. */
  mustBeNew?: boolean
  /** Returns the question that is shown already. It is kept if the question can't be loaded again. */
  known?: () => QuestionInfo | undefined
}

/** Loads an answer and its question, in parallel if `qid` is known. The question may have been deleted; its answers remain. */
export async function loadAnswer(id: string, qid?: string, { mustBeNew, known }: Wishes = {}): Promise<LoadedAnswer> {
  let isQuestionLost = false
  const findQuestion = (questionId: string) =>
    getQuestion(questionId).catch((error: unknown) => {
      const question = isGone(error) ? undefined : known?.()
      isQuestionLost = !isGone(error) && !question
      return question
    })
  const [answer, question] = await Promise.all([getDetailById(id, { mustBeNew }), qid ? findQuestion(qid) : undefined])
  const found = qid ? question : await findQuestion(answer.questionId)
  return { answer, question: found, isQuestionLost }
}
