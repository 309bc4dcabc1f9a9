import { filled } from './filled'
import { rows } from './mainAjax'
import { parsed, type Flag, type MediaItem, type Paging } from './records'

/** The forum's columns, in the order of their tabs. */
export const TYPES = { square: '广场', everyday: '每日', newest: '最新', reward: '高悬赏' } as const

/** A picture in a question. Unlike a picture in a post, it has no small copy. */
export type QuestionPicture = Pick<MediaItem, 'mediaUrl' | 'width' | 'height'>

/** The fields of a question that lists show. */
export interface QuestionRow {
  id: string
  title: string
  /** The reward for the accepted answer, in grams of cans (the app's reward points). 0 if there is no reward. */
  bounty: number
  replyCount: number
  viewCount: number
  /** The id of the accepted answer. Empty if the author hasn't accepted an answer. Some servers don't send it in lists. */
  replyId?: string
}

/** Returns the bounty that users can still earn with an answer. */
export const openBounty = ({ bounty, replyId }: QuestionRow) => (replyId ? 0 : bounty)

export interface QuestionInfo extends QuestionRow {
  /** Plain text. */
  content: string
  media: QuestionPicture[]
  /** "" an ordinary question, "付积分" a question with a bounty, "限时" a question with a time limit. */
  type: string
  userId: string
  userName: string
  userAvatar: string
  /** "yyyy-MM-dd HH:mm:ss" */
  createDate: string
  createRegion?: string
  /** The id of the viewer's own answer. Empty if the viewer hasn't answered the question. */
  myReplyId: string
  /** The review state: "0" rejected, "1" passed, "2" or "3" under review. */
  isCheck: string
}

/** The fields that the author writes and can edit later. */
export type WrittenQuestion = Pick<QuestionInfo, 'title' | 'content' | 'media'>

/** A question that is similar to the question that the user is typing. */
export interface SimilarQuestion extends Pick<QuestionInfo, 'id' | 'replyCount' | 'viewCount'> {
  /** The title, with the matching words inside "<em>…</em>". */
  highlightTitle: string
}

/** The fields that a complete answer and the excerpt of an answer have in common. */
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

/** An answer as shown in the list below the question. */
export interface ReplyExcerpt extends ReplyRow {
  /** Plain text. */
  summary: string
  /** The URLs of the first pictures in the answer. */
  media: string[]
}

/** A question or an answer as servers send it, with the pictures as JSON text in `mediaData`. */
export type WithMediaText<Row extends { media: unknown }> = Omit<Row, 'media'> & { mediaData?: string }

export function withMedia<Row extends { media: unknown[] }>(row: WithMediaText<Row>): Row
export function withMedia({ mediaData, ...row }: { mediaData?: string }) {
  return { ...row, media: filled(parsed<unknown[]>(mediaData) ?? [], []) }
}

export const blankQuestion = { replyCount: 0, viewCount: 0 }

export const getSquareList = async ({ pageNo = 1, pageSize = 10, column = TYPES.square }: Paging & { column?: string } = {}) =>
  (await rows<WithMediaText<QuestionInfo>>('/questionInfo/squareList', { pageNo, pageSize, column }, blankQuestion)).map(withMedia<QuestionInfo>)
