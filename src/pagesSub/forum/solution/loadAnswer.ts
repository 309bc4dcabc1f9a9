import type { QuestionInfo, QuestionReply } from '@/api/questionSquare'
import { getDetailById as getQuestion } from '../question/api'
import { getDetailById } from './api'

/** An answer with its question, both at once where the opener knows the question's id. Who changes the answer wants it as it is now: `mustBeNew`. */
export async function loadAnswer(id: string, qid?: string, wishes?: { mustBeNew: boolean }): Promise<{ answer: QuestionReply; question: QuestionInfo }> {
  const [answer, question] = await Promise.all([getDetailById(id, wishes), qid ? getQuestion(qid) : undefined])
  return { answer, question: question ?? (await getQuestion(answer.questionId)) }
}
