import type { Freshness } from '@/api/bindApi'
import { change, load, rows } from '@/api/mainAjax'
import { blankQuestion, withMedia, type QuestionInfo, type QuestionRow, type SimilarQuestion, type WithMediaText, type WrittenQuestion } from '@/api/questionSquare'
import type { Paging } from '@/api/records'

export { trialEnum } from '@/api/dynamic'

/** The types of questions: without a bounty, with a bounty in cans, and with a time limit. */
export const QTypeEnum = { ordinary: '', tin: '付积分', limit: '限时' } as const

type Bounty = Pick<QuestionInfo, 'bounty'> & { type?: string }

/** Returns the id of the new question. */
export const publish = ({ media, ...question }: WrittenQuestion & Bounty) => change<string>('/questionInfo/add', { ...question, mediaData: media }, String)
export const modify = ({ media, ...question }: WrittenQuestion & { id: string }) => change('/questionInfo/update', { ...question, mediaData: media })
export const remove = (id: string) => change('/questionInfo/del', { id })
export const addBounty = ({ id, bounty, type = QTypeEnum.tin }: Bounty & { id: string }) => change('/questionInfo/raise', { id, bounty, type })
export const similar = ({ keyword, pageNo = 1, pageSize = 5 }: Paging & { keyword: string }) =>
  rows<SimilarQuestion>('/questionInfo/esSimilar', { keyword, pageNo, pageSize }, blankQuestion)
export const getDetailById = async (id: string, freshness: Freshness = {}) =>
  withMedia<QuestionInfo>(await load<WithMediaText<QuestionInfo>>('/questionInfo/detail', { id }, freshness, blankQuestion))
export const getAlikeList = ({ id, content, pageNo = 1, pageSize = 6 }: Paging & { id: string; content: string }) =>
  rows<QuestionRow>('/questionInfo/relatedList', { id, content, pageNo, pageSize }, blankQuestion)
