import { locked } from '@/utils/locked'
import { blankCard, type CardFace } from './dynamic'
import { change, post, rows } from './mainAjax'
import { toCount, type Paging } from './records'

/** The types of collected items. */
export const genres = { dynamic: 1, article: 2, eatery: 4 } as const

/** A collected item as servers send it. */
export interface StarRow extends CardFace {
  businessId: string
  businessType: number | string
}

export type UserStar = StarRow & ReturnType<typeof cardOf>

interface Item {
  id: string
  genre: number
}

export const list = async ({ genre, pageNo = 1, pageSize = 10 }: Paging & { genre?: number }): Promise<UserStar[]> => {
  const stars = await rows<StarRow>('/userStar/list', { businessType: genre, pageNo, pageSize }, { ...blankCard, businessType: Number })
  return stars.map((row) => ({ ...row, ...cardOf(row) }))
}
/** Adds an item to the user's collection (`type` 0) or removes it (1). */
export const add = locked(({ id, genre, type }: Item & { type: 0 | 1 }) =>
  change('/userStar/add', { businessId: id, businessType: genre, type }),
)
export const isLike = ({ id, genre }: Item) => post<boolean>('/userStar/isStar', { businessId: id, businessType: genre })

interface Owner {
  userId: string
}
export const myListCount = ({ userId }: Owner) => post('/userStar/myListCount', { userId }).then(toCount)
export const circleCount = ({ userId }: Owner) => post('/userStar/circleCount', { userId }).then(toCount)
export const topicCount = ({ userId }: Owner) => post('/userStar/topicCount', { userId }).then(toCount)
export const draftCount = ({ userId }: Owner) => post('/userStar/draftCount', { userId }).then(toCount)

/** Returns the fields that turn a collected item into a card of a feed. */
function cardOf({ businessId, businessType }: StarRow) {
  switch (businessType) {
    case genres.dynamic:
      return { group: 'dynamic', dynamicId: businessId } as const
    case genres.article:
      return { group: 'article', articleId: businessId } as const
    case genres.eatery:
      return { group: 'eatery', id: businessId } as const
    default:
      return { group: undefined }
  }
}
