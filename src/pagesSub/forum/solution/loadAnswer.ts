import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { isGone } from '@/utils/ajax'
import { getDetailById as getQuestion } from '../question/api'
import { getDetailById } from './api'

/**
 * An answer with its question, both at once where the opener knows the question's id. An answer outlives its question. Who changes
 * the answer wants it as it is now: `mustBeNew`.
 */
export async function loadAnswer(id: string, qid?: string, wishes?: { mustBeNew: boolean }): Promise<{ answer: QuestionReply; question?: QuestionInfo }> {
  const [answer, question] = await Promise.all([getDetailById(id, wishes), qid ? findQuestion(qid) : undefined])
  return { answer, question: qid ? question : await findQuestion(answer.questionId) }
}

async function findQuestion(id: string): Promise<QuestionInfo | undefined> {
  try {
    return await getQuestion(id)
  } catch (error) {
    if (!isGone(error)) throw error
  }
}
