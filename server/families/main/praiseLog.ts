import type { PraiseLog } from '../../../src/api/praise.ts'
import { page, type Family } from '../../family.ts'
import { itemOf } from '../../records/items.ts'
import { likes } from '../../records/marks.ts'
import { notifyOnce } from '../../records/notices.ts'
import { authorOf, users } from '../../records/users.ts'

export default {
  add({ input, userId }): void {
    const [type, id] = [input.text('businessType'), input.text('businessId')]
    const isLike = input.number('operationType', 1) === 1
    const { userId: toUserId, coverImage, coverText, ext } = itemOf(type, id, userId)
    if (!likes.set(userId, type, id, isLike) || !isLike) return
    notifyOnce({ userId, toUserId, type: 2, businessType: type, businessId: id, content: '赞了你', coverImage, coverText, ext })
  },

  simpleList({ input }): PraiseLog[] {
    const logs = likes.of(input.text('businessType'), input.text('businessId')).toReversed()
    return page(logs, input).map((like) => {
      const { userId, userName, avatarUrl } = authorOf(like.userId)
      return { userId, userName, avatarUrl, profiles: users.get(userId)?.profiles ?? '' }
    })
  },
} satisfies Family
