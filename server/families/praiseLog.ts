import type { PraiseLog } from '../../src/api/praise.ts'
import { page, type Family } from '../family.ts'
import { itemOf } from '../items.ts'
import { likes } from '../marks.ts'
import { notify, notices } from '../notices.ts'
import { authorOf, users } from '../users.ts'

export default {
  add({ input, userId }) {
    const [type, id] = [input.text('businessType'), input.text('businessId')]
    const isLike = input.number('operationType', 1) === 1
    const { userId: toUserId, coverImage, coverText, ext } = itemOf(type, id, userId)
    if (!likes.set(userId, type, id, isLike) || !isLike) return
    // Who likes again after taking it back has already been heard.
    const isKnown = notices.all().some((notice) => notice.userId === userId && notice.type === 2 && notice.businessId === id)
    if (!isKnown) notify({ userId, toUserId, type: 2, businessType: type, businessId: id, content: '赞了你', coverImage, coverText, ext })
  },

  simpleList({ input }): PraiseLog[] {
    const logs = likes.of(input.text('businessType'), input.text('businessId')).toReversed()
    return page(logs, input).map((like) => {
      const { userId, userName, avatarUrl } = authorOf(like.userId)
      return { userId, userName, avatarUrl, profiles: users.get(userId)?.profiles ?? '' }
    })
  },
} satisfies Family
