import { post, rows } from '@/api/mainAjax'
import { withMedia, type QuestionInfo, type QuestionPicture, type QuestionRow, type SimilarQuestion, type WithMediaText } from '@/api/questionSquare'
import type { Paging } from '@/api/records'

export { trialEnum } from '@/api/dynamic'

/** What a question offers whoever answers it. */
export const QTypeEnum = { ordinary: '', tin: '付积分', limit: '限时' } as const

/** What the asker writes, and may change later. */
export interface WrittenQuestion {
  title: string
  content: string
  media: QuestionPicture[]
}

type Bounty = Pick<QuestionInfo, 'bounty'> & { type?: string }

/** Gives the new question's id. */
export const publish = ({ media, ...question }: WrittenQuestion & Bounty) => post<string>('/questionInfo/add', { ...question, mediaData: media })
export const modify = ({ media, ...question }: WrittenQuestion & { id: string }) => post('/questionInfo/update', { ...question, mediaData: media })
export const remove = (id: string) => post('/questionInfo/del', { id })
export const addBounty = ({ id, bounty, type = QTypeEnum.tin }: Bounty & { id: string }) => post('/questionInfo/raise', { id, bounty, type })
export const similar = ({ keyword, pageNo = 1, pageSize = 5 }: Paging & { keyword: string }) =>
  rows<SimilarQuestion>('/questionInfo/esSimilar', { keyword, pageNo, pageSize })
export const getDetailById = async (id: string) => withMedia<QuestionInfo>(await post<WithMediaText<QuestionInfo>>('/questionInfo/detail', { id }))
export const getAlikeList = ({ id, content, pageNo = 1, pageSize = 6 }: Paging & { id: string; content: string }) =>
  rows<QuestionRow>('/questionInfo/relatedList', { id, content, pageNo, pageSize })
