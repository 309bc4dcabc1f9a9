import { locked } from '@/utils/locked'
import { change, rows } from './mainAjax'
import type { Paging } from './records'
import type { UserRow } from './user'

/** The types of items, for likes, comments and complaints. */
export const genres = { dynamic: 1, article: 2, comment: 3, pet: 4, activity: '9', solution: '回答', question: '问题', discuss: '评论' } as const

export interface PraiseLog extends UserRow {
  profiles: string
}

interface Item {
  id: string
  genre: number | string
}

/** Adds a like (`type` 1) or removes a like (2). Rejects if another call is still running. */
export const praise = locked(({ id, genre, type }: Item & { type: 1 | 2 }) =>
  change('/praiseLog/add', { businessId: id, businessType: genre, operationType: type }),
)
export const getPraiseList = ({ id, genre, pageNo = 1, pageSize = 10 }: Item & Paging) =>
  rows<PraiseLog>('/praiseLog/simpleList', { businessId: id, businessType: genre, pageNo, pageSize })
