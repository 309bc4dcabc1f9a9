import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { isGone } from '@/utils/ajax'
import { getDetailById as getQuestion } from '../question/api'
import { getDetailById } from './api'

export interface LoadedAnswer {
  answer: QuestionReply
  question?: QuestionInfo
  /** It may well be there, but didn't come. */
  isQuestionLost?: boolean
}

interface Wishes {
  /** Who changes the answer wants it as it is now. */
  mustBeNew?: boolean
  /** What stands there where the question can't be read. */
  known?: () => QuestionInfo | undefined
}

/** An answer with its question, both at once where the opener knows the question's id. An answer outlives its question. */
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
