import { createHash } from 'node:crypto'
import type { QuestionInfo, QuestionRow, SimilarQuestion, WithMediaText } from '../../../src/api/questionSquare.ts'
import { findAlike } from '../../alike.ts'
import { meant, page, refuse, refuseUnless, type Family, type Input } from '../../family.ts'
import { moveCans } from '../../records/cans.ts'
import { answers, answersTo, questionInfoOf, questionRowOf, questions, type Question } from '../../records/questions.ts'
import { userOf } from '../../records/users.ts'
import { isVisible, visibleOf } from '../../records/visibility.ts'
import { noteVisit } from '../../records/visits.ts'
import { madeBefore, patienceWith } from '../../repeats.ts'
import { newGuid } from '../../tables.ts'
import { now, today } from '../../times.ts'

const length = { title: [5, 46], content: 200 } as const
const mostPictures = 3

/** The tabs of the forum. Each function gets the visible questions, the latest first, and selects and sorts those for its tab. */
const columns = new Map(
  Object.entries<(all: Readonly<Question>[]) => Readonly<Question>[]>({
    广场: (all) => ranked(all, ({ id, createDate }) => Math.max(createDate, answersTo(id)[0]?.createDate ?? 0)),
    /** A different random order every day. */
    每日: (all) => ranked(all, ({ id }) => createHash('md5').update(today() + id).digest().readUInt32BE()),
    最新: (all) => all,
    高悬赏: (all) => ranked(all.filter(({ bounty, replyId }) => bounty && !replyId), ({ bounty }) => bounty),
  }),
)

export default {
  squareList({ input, visitorId }): WithMediaText<QuestionInfo>[] {
    const choose = columns.get(input.text('column', '广场')) ?? refuse('没有这个栏目')
    return page(choose(visibleOf(questions.all(), visitorId)), input).map((question) => questionInfoOf(question, visitorId))
  },

  esSimilar({ input, visitorId }): SimilarQuestion[] {
    const found = findAlike(input.text('keyword'), visibleOf(questions.all(), visitorId), ({ title }) => title)
    return page(found, input, 5).map(({ row, marked }) => {
      const { id, replyCount, viewCount } = questionRowOf(row, visitorId)
      return { id, replyCount, viewCount, highlightTitle: marked }
    })
  },
  relatedList({ input, visitorId }): QuestionRow[] {
    const others = visibleOf(questions.all(), visitorId).filter(({ id }) => id !== input.text('id'))
    return page(findAlike(input.text('content'), others, ({ title }) => title), input, 6).map(({ row }) => questionRowOf(row, visitorId))
  },

  /** Returns a question and counts its readers: a guest every time, a logged-in user only once, and the author never. */
  detail({ input, visitorId }): WithMediaText<QuestionInfo> {
    const question = keptQuestion(input.text('id'))
    const isRead = question.userId !== visitorId && noteVisit(question.id, visitorId)
    return questionInfoOf(isRead ? questions.put({ ...question, viewCount: question.viewCount + 1 }) : question, visitorId)
  },

  add({ input, userId }): string {
    const told = { userId, ...written(input), bounty: bountyIn(input), isDeleted: false }
    const known = madeBefore(questions.all(), told, patienceWith(told.media))
    if (known) return known.id

    moveCans(userId, -told.bounty, '悬赏提问')
    return questions.put({
      ...told,
      id: newGuid(),
      type: input.text('type'),
      viewCount: 0,
      replyId: '',
      createDate: now(),
      createRegion: userOf(userId).province,
      isCheck: '1',
    }).id
  },

  update({ input, userId }): void {
    questions.put({ ...openQuestion(input.text('id'), userId), ...written(input) })
  },

  raise({ input, userId }): void {
    const question = openQuestion(input.text('id'), userId)
    const more = bountyIn(input)
    refuseUnless(more, '请选择积分值')
    moveCans(userId, -more, '追加悬赏')
    questions.put({ ...question, bounty: question.bounty + more, type: input.text('type') })
  },

  /** Accepts an answer and gives the bounty to its author. If the same answer is accepted again, nothing changes. */
  adopt({ input, userId }): void {
    const answer = answers.get(input.text('id'))
    if (!answer || !isVisible(answer, userId)) refuse('该回答已被删除')
    if (ownQuestion(answer.questionId, userId).replyId === answer.id) return
    const question = openQuestion(answer.questionId, userId)
    moveCans(answer.userId, question.bounty, '回答被采纳')
    questions.put({ ...question, replyId: answer.id })
  },

  /** Deletes a question. If no answer was accepted, the user gets the bounty back. */
  del({ input, userId }): void {
    const question = ownQuestion(input.text('id'), userId)
    if (!question.replyId) moveCans(userId, question.bounty, '悬赏退回')
    questions.put({ ...question, isDeleted: true })
  },
} satisfies Family

function ranked(all: Readonly<Question>[], rankOf: (question: Readonly<Question>) => number): Readonly<Question>[] {
  const ranks = new Map(all.map((question) => [question, rankOf(question)]))
  return all.toSorted((one, other) => (ranks.get(other) ?? 0) - (ranks.get(one) ?? 0))
}

const keptQuestion = (id: string): Readonly<Question> => meant(questions.get(id), ({ isDeleted }) => !isDeleted, '该问题已被删除')
const ownQuestion = (id: string, userId: string): Readonly<Question> => meant(keptQuestion(id), (question) => question.userId === userId, '只能管理自己的问题')
/** Returns a question of the user. Throws a `Refusal` if the question already has an accepted answer. */
const openQuestion = (id: string, userId: string): Readonly<Question> => meant(ownQuestion(id, userId), ({ replyId }) => !replyId, '该问题已采纳回答')

function bountyIn(input: Input): number {
  const bounty = input.number('bounty')
  refuseUnless(Number.isSafeInteger(bounty) && bounty >= 0, '积分值有误')
  return bounty
}

function written(input: Input): Pick<Question, 'title' | 'content' | 'media'> {
  const [title, content] = [input.text('title').trim(), input.text('content').trim()]
  const media = input.records('mediaData').map((item) => ({ mediaUrl: item.text('mediaUrl'), width: item.number('width'), height: item.number('height') }))
  const [shortest, longest] = length.title
  refuseUnless(title.length >= shortest, `问题至少${shortest}个字`)
  refuseUnless(title.length <= longest && content.length <= length.content, '内容过长')
  refuseUnless(media.length <= mostPictures, `最多添加${mostPictures}张照片`)
  return { title, content, media }
}
