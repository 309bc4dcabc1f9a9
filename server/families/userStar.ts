import type { StarRow } from '../../src/api/star.ts'
import { articleCardOf, articles, articleType } from '../articles.ts'
import { circlesOf } from '../circles.ts'
import { page, type Family } from '../family.ts'
import { itemOf } from '../items.ts'
import { stars, type Mark } from '../marks.ts'
import { notify } from '../notices.ts'
import { cardOf, posts, postType } from '../posts.ts'

export default {
  /** `type` 0 collects, 1 takes the item out again, also one that is deleted by now. */
  add({ input, userId }) {
    const [type, id] = [input.text('businessType'), input.text('businessId')]
    if (input.number('type') === 1) return void stars.set(userId, type, id, false)
    const { userId: toUserId, coverImage, coverText, ext } = itemOf(type, id, userId)
    if (!stars.set(userId, type, id, true)) return
    notify({ userId, toUserId, type: 2, businessType: type, businessId: id, content: '收藏了你的内容', coverImage, coverText, ext })
  },

  isStar: ({ input, visitorId }) => stars.has(visitorId, input.text('businessType'), input.text('businessId')),

  /** The last one collected comes first. */
  list({ input, userId }): StarRow[] {
    const type = input.text('businessType')
    const own = stars.ofUser(userId).filter((star) => !type || star.businessType === type)
    return page(own.toReversed(), input).flatMap((star) => rowOf(star, userId) ?? [])
  },

  myListCount: ({ userId }) => stars.ofUser(userId).length,
  circleCount: ({ userId }) => circlesOf(userId).length,
} satisfies Family

function rowOf({ businessType, businessId }: Readonly<Mark>, visitorId: string): StarRow | undefined {
  const post = businessType === postType ? posts.get(businessId) : undefined
  const article = businessType === articleType ? articles.get(businessId) : undefined
  const card = post ? cardOf(post, visitorId) : article && articleCardOf(article, visitorId)
  return card && { ...card, businessId, businessType }
}
