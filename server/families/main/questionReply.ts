import type { QuestionReply, ReplyExcerpt, WithMediaText } from '../../../src/api/questionSquare.ts'
import { meant, page, refuse, refuseUnless, type Family, type Input } from '../../family.ts'
import { picturesOf, textOf } from '../../html.ts'
import { refuseBlocked } from '../../records/blocks.ts'
import { likes } from '../../records/marks.ts'
import { notify } from '../../records/notices.ts'
import { answerInfoOf, answerNotice, answerOf, answers, answersTo, answerType, excerptOf, questions, type Answer } from '../../records/questions.ts'
import { userOf } from '../../records/users.ts'
import { newGuid } from '../../tables.ts'
import { now } from '../../times.ts'

export default {
  /** The accepted answer comes first, then the answers with the most likes. If `sort` is "new", all answers are sorted by time instead. */
  replyList({ input, visitorId }): WithMediaText<ReplyExcerpt>[] {
    const questionId = input.text('id')
    const adopted = questions.get(questionId)?.replyId
    const likesOf = ({ id }: Answer): number => (id === adopted ? Infinity : likes.of(answerType, id).length)
    const latest = answersTo(questionId, visitorId)
    const sorted = input.text('sort') === 'new' ? latest : latest.toSorted((one, other) => (likesOf(one) === likesOf(other) ? 0 : likesOf(other) - likesOf(one)))
    return page(sorted, input).map((answer) => excerptOf(answer, visitorId))
  },
  detail: ({ input, visitorId }): QuestionReply => answerInfoOf(keptAnswer(input.text('id')), visitorId),

  /** Adds an answer. A user can have only one answer to a question. If the same text is sent again, returns the existing answer's id. */
  add({ input, userId }): string {
    const question = questions.get(input.text('questionId'))
    if (!question || question.isDeleted) refuse('该问题已被删除')
    refuseUnless(question.userId !== userId, '不能回答自己的问题')
    refuseBlocked(userId, question.userId)
    const content = contentIn(input)
    const known = answerOf(userId, question.id)
    if (known) return known.content === content ? known.id : refuse('您已经回答过这个问题')

    const answer = answers.put({
      id: newGuid(),
      questionId: question.id,
      userId,
      content,
      createDate: now(),
      createRegion: userOf(userId).province,
      isCheck: '1',
      isDeleted: false,
    })
    notify(answerNotice(answer, question))
    return answer.id
  },

  /** Changes an answer, unless the question already has an accepted answer. */
  update({ input, userId }): void {
    const answer = ownAnswer(input.text('id'), userId)
    refuseUnless(!questions.get(answer.questionId)?.replyId, '该问题已采纳回答')
    answers.put({ ...answer, content: contentIn(input) })
  },

  /** Deletes an answer. If the answer was accepted, its author keeps the bounty, and the question is open again. */
  del({ input, userId }): void {
    const answer = answers.put({ ...ownAnswer(input.text('id'), userId), isDeleted: true })
    const question = questions.get(answer.questionId)
    if (question?.replyId === answer.id) questions.put({ ...question, replyId: '', bounty: 0 })
  },
} satisfies Family

const keptAnswer = (id: string): Readonly<Answer> => meant(answers.get(id), ({ isDeleted }) => !isDeleted, '该回答已被删除')
const ownAnswer = (id: string, userId: string): Readonly<Answer> => meant(keptAnswer(id), (answer) => answer.userId === userId, '只能修改自己的回答')

function contentIn(input: Input): string {
  const content = input.longText('content', 'article')
  refuseUnless(textOf(content) || picturesOf(content).length, '请填写内容')
  return content
}
