import { filled } from './filled'
import { rows } from './mainAjax'
import { parsed, type Flag, type MediaItem, type Paging } from './records'

/** The forum's columns, in the order of their tabs. */
export const TYPES = { square: '广场', everyday: '每日', newest: '最新', reward: '高悬赏' } as const

/** A picture of a question, which has no reduced copy. */
export type QuestionPicture = Pick<MediaItem, 'mediaUrl' | 'width' | 'height'>

/** What a question's card shows. */
export interface QuestionRow {
  id: string
  title: string
  /** Grams of cans, 0 for none. */
  bounty: number
  replyCount: number
  viewCount: number
}

export interface QuestionInfo extends QuestionRow {
  /** Plain text. */
  content: string
  media: QuestionPicture[]
  /** A value of `QTypeEnum`. */
  type: string
  userId: string
  userName: string
  userAvatar: string
  /** "yyyy-MM-dd HH:mm:ss" */
  createDate: string
  createRegion?: string
  /** The adopted answer, empty while there is none. */
  replyId: string
  /** The viewer's own answer, empty when there is none. */
  myReplyId: string
  /** One of `trialEnum`. */
  isCheck: string
}

/** What the asker writes, and may change later. */
export type WrittenQuestion = Pick<QuestionInfo, 'title' | 'content' | 'media'>

/** A question like the one that is being typed. */
export interface SimilarQuestion extends Pick<QuestionInfo, 'id' | 'replyCount' | 'viewCount'> {
  /** The title, with what was found between "<em>" and "</em>". */
  highlightTitle: string
}

/** What an answer has both on its own page and under its question. */
interface ReplyRow extends Pick<QuestionInfo, 'id' | 'userId' | 'userName' | 'userAvatar' | 'createDate' | 'createRegion' | 'isCheck'> {
  questionId: string
  praiseCount: number
  isPraise: Flag
  commentCount: number
}

export interface QuestionReply extends ReplyRow {
  /** HTML. */
  content: string
}

/** An answer under its question. */
export interface ReplyExcerpt extends ReplyRow {
  /** Plain text. */
  summary: string
  /** Addresses of its pictures. */
  media: string[]
}

/** Pictures come as JSON text. */
export type WithMediaText<Row extends { media: unknown }> = Omit<Row, 'media'> & { mediaData?: string }

export function withMedia<Row extends { media: unknown[] }>(row: WithMediaText<Row>): Row
export function withMedia({ mediaData, ...row }: { mediaData?: string }) {
  return { ...row, media: filled(parsed<unknown[]>(mediaData) ?? [], []) }
}

export const blankQuestion = { replyCount: 0, viewCount: 0 }

export const getSquareList = async ({ pageNo = 1, pageSize = 10, column = TYPES.square }: Paging & { column?: string } = {}) =>
  (await rows<WithMediaText<QuestionInfo>>('/questionInfo/squareList', { pageNo, pageSize, column }, blankQuestion)).map(withMedia<QuestionInfo>)
