import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { isGone } from '@/utils/ajax'
import { getDetailById as getQuestion } from '../question/api'
import { getDetailById } from './api'

export interface LoadedAnswer {
  answer: QuestionReply
  question?: QuestionInfo
  /** True if the question is missing because it couldn't be loaded, for example without a network. False if the question was deleted. */
  isQuestionLost?: boolean
}

interface Wishes {
  /** Loads the latest version of the answer, not a cached one. The form that edits the answer needs this. */
  mustBeNew?: boolean
  /** Returns the question that the page already shows. It is used if loading the question fails, unless the question was deleted. */
  known?: () => QuestionInfo | undefined
}

/** Loads an answer and its question. Both load at the same time if `qid`, the question's id, is known. A deleted question is left out. */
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
