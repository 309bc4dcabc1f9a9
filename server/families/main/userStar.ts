import type { StarRow } from '../../../src/api/star.ts'
import { page, type Family } from '../../family.ts'
import { articleCardOf, articles, articleType } from '../../records/articles.ts'
import { refuseBlocked } from '../../records/blocks.ts'
import { circlesOf } from '../../records/circles.ts'
import { itemOf } from '../../records/items.ts'
import { stars, type Mark } from '../../records/marks.ts'
import { notifyOnce } from '../../records/notices.ts'
import { cardOf, posts, postType } from '../../records/posts.ts'

export default {
  /** `type` 0 adds an item to the user's collection, 1 removes it. An item that was deleted can still be removed. */
  add({ input, userId }): void {
    const [type, id] = [input.text('businessType'), input.text('businessId')]
    if (input.number('type') === 1) return void stars.set(userId, type, id, false)
    const { userId: toUserId, coverImage, coverText, ext } = itemOf(type, id, userId)
    refuseBlocked(userId, toUserId)
    if (!stars.set(userId, type, id, true)) return
    notifyOnce({ userId, toUserId, type: 2, businessType: type, businessId: id, content: '收藏了你的内容', coverImage, coverText, ext })
  },

  isStar: ({ input, visitorId }): boolean => stars.has(visitorId, input.text('businessType'), input.text('businessId')),

  /** Returns the user's collection. Newly added items come first. */
  list({ input, userId }): StarRow[] {
    const type = input.text('businessType')
    const own = stars.ofUser(userId).filter((star) => !type || star.businessType === type)
    return page(own.toReversed(), input).flatMap((star) => rowOf(star, userId) ?? [])
  },

  myListCount: ({ userId }): number => stars.ofUser(userId).length,
  circleCount: ({ userId }): number => circlesOf(userId).length,
} satisfies Family

function rowOf({ businessType, businessId }: Readonly<Mark>, visitorId: string): StarRow | undefined {
  const post = businessType === postType ? posts.get(businessId) : undefined
  const article = businessType === articleType ? articles.get(businessId) : undefined
  const card = post ? cardOf(post, visitorId) : article && articleCardOf(article, visitorId)
  const deleted = card?.isDelete && { coverImage: '', title: '', content: '', topicNames: '', addr: '' }
  return card && { ...card, ...deleted, businessId, businessType }
}
