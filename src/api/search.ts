import { blankCard, type PostCard } from './dynamic'
import { noteCall } from './kinds'
import { post } from './mainAjax'
import type { Paging } from './records'

/** The values for the `type` of a search. A search without a `type` returns the same results as with `ALL`. */
export const TYPES = { ALL: 1, USER: 2, PET: 3, TOPIC: 4, ARTICLE: 5, DYNAMIC: 6, CIRCLE: 7, QUESTION: 8 } as const

type OtherList = 'articleList' | 'userList' | 'topicList' | 'circleList' | 'questionList' | 'petList'

/** The results of a search, with one list for each type. A list without results may be missing. */
export type SearchResult = { dynamicList?: Omit<PostCard, 'group'>[] } & { [Name in OtherList]?: object[] }

export function search({ key = '', type, pageNo = 1, pageSize = 10 }: Paging & { key?: string; type?: number }) {
  // The results contain posts, so they must also be loaded again after a post has changed.
  noteCall('/dynamicInfo')
  return post<SearchResult | undefined>('/homeHot/searchV3', { content: key, type, pageNo, pageSize }, { dynamicList: [blankCard] }).then((found = {}) => found)
}
