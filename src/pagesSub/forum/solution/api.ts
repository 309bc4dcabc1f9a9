import type { Freshness } from '@/api/bindApi'
import { change, load, rows } from '@/api/mainAjax'
import { withMedia, type QuestionReply, type ReplyExcerpt, type WithMediaText } from '@/api/questionSquare'
import type { Paging } from '@/api/records'

const blank = { praiseCount: 0, commentCount: 0 }

/** Returns the id of the new answer. */
export const publish = (answer: Pick<QuestionReply, 'questionId' | 'content'>) => change<string>('/questionReply/add', answer, String)
export const modify = (answer: Pick<QuestionReply, 'id' | 'content'>) => change('/questionReply/update', answer)
export const remove = (id: string) => change('/questionReply/del', { id })
export const getDetailById = (id: string, freshness: Freshness = {}) => load<QuestionReply>('/questionReply/detail', { id }, freshness, blank)
/** The answers to a question; `sort` is "default" or "new". */
export const getListByQid = async ({ qid, pageNo = 1, pageSize = 10, sort = 'default' }: Paging & { qid: string; sort?: string }) =>
  (await rows<WithMediaText<ReplyExcerpt>>('/questionReply/replyList', { id: qid, pageNo, pageSize, sort }, blank)).map(withMedia<ReplyExcerpt>)
/** Accepts an answer to the user's own question. The author of the answer receives the bounty. */
export const adopt = (id: string) => change('/questionInfo/adopt', { id })
