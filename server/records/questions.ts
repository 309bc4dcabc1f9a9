import type { QuestionInfo, QuestionPicture, QuestionReply, QuestionRow, ReplyExcerpt, WithMediaText } from '../../src/api/questionSquare.ts'
import { gathered } from '../gathered.ts'
import { picturesOf, textOf } from '../html.ts'
import { table } from '../tables.ts'
import { timeText } from '../times.ts'
import { commentsOf } from './comments.ts'
import { addKind } from './items.ts'
import { likes } from './marks.ts'
import type { Notice } from './notices.ts'
import { authorOf } from './users.ts'
import { isVisible, visibleOf } from './visibility.ts'

/** The `businessType` of answers. Likes and comments store it together with the id of the answer. */
export const answerType = '回答'

const summaryLength = 100
const mostPictures = 9

export interface Question extends Pick<QuestionInfo, 'id' | 'userId' | 'title' | 'content' | 'bounty' | 'type' | 'viewCount' | 'replyId' | 'createRegion' | 'isCheck'> {
  media: QuestionPicture[]
  /** Unix time in seconds. */
  createDate: number
  isDeleted: boolean
}

export interface Answer extends Pick<QuestionReply, 'id' | 'questionId' | 'userId' | 'content' | 'createRegion' | 'isCheck'> {
  /** Unix time in seconds. */
  createDate: number
  isDeleted: boolean
}

export const questions = table<Question>('question', (question) => question.id)
export const answers = table<Answer>('answer', (answer) => answer.id)

const byQuestion = gathered(answers, (answer) => answer.questionId)

/** Returns the answers that the visitor may read, the latest first. */
export function answersTo(questionId: string, visitorId?: string): Readonly<Answer>[] {
  return visibleOf(byQuestion(questionId), visitorId)
}

export function answerOf(userId: string | undefined, questionId: string): Readonly<Answer> | undefined {
  return byQuestion(questionId).find((answer) => answer.userId === userId && !answer.isDeleted)
}

export function questionRowOf({ id, title, bounty, viewCount, replyId }: Readonly<Question>, visitorId?: string): QuestionRow {
  return { id, title, bounty, viewCount, replyId, replyCount: answersTo(id, visitorId).length }
}

export function questionInfoOf(question: Readonly<Question>, visitorId?: string): WithMediaText<QuestionInfo> {
  const { content, media, type, createDate, createRegion, isCheck } = question
  return {
    ...questionRowOf(question, visitorId),
    ...writerOf(question.userId),
    content,
    mediaData: JSON.stringify(media),
    type,
    createDate: timeText(createDate),
    createRegion,
    myReplyId: answerOf(visitorId, question.id)?.id ?? '',
    isCheck,
  }
}

export function answerInfoOf(answer: Readonly<Answer>, visitorId?: string): QuestionReply {
  return { ...answerRowOf(answer, visitorId), content: answer.content }
}

export function excerptOf(answer: Readonly<Answer>, visitorId?: string): WithMediaText<ReplyExcerpt> {
  const { content } = answer
  return { ...answerRowOf(answer, visitorId), summary: textOf(content, summaryLength), mediaData: JSON.stringify(picturesOf(content).slice(0, mostPictures)) }
}

/** Returns the notice that the author of a question gets about a new answer. */
export function answerNotice({ id, userId, content }: Readonly<Answer>, question: Readonly<Question>) {
  return {
    userId,
    toUserId: question.userId,
    type: '回答',
    businessType: '问答',
    businessId: question.id,
    content: textOf(content, summaryLength),
    coverText: question.title,
    coverImage: question.media[0]?.mediaUrl ?? '',
    ext: { questionReply: { id } },
  } satisfies Partial<Notice>
}

function answerRowOf({ id, questionId, userId, createDate, createRegion, isCheck }: Readonly<Answer>, visitorId?: string): Omit<QuestionReply, 'content'> {
  return {
    ...writerOf(userId),
    id,
    questionId,
    createDate: timeText(createDate),
    createRegion,
    isCheck,
    praiseCount: likes.of(answerType, id).length,
    isPraise: likes.has(visitorId, answerType, id) ? 1 : 0,
    commentCount: commentsOf(answerType, id).length,
  }
}

function writerOf(id: string): Pick<QuestionInfo, 'userId' | 'userName' | 'userAvatar'> {
  const { userId, userName, avatarUrl } = authorOf(id)
  return { userId, userName, userAvatar: avatarUrl }
}

addKind(answerType, (id, visitorId) => {
  const answer = answers.get(id)
  if (!answer) return
  const { userId, content } = answer
  const [coverImage = ''] = picturesOf(content)
  return { userId, coverImage, coverText: textOf(content, summaryLength), ext: { questionReply: { id } }, isVisible: isVisible(answer, visitorId) }
})
