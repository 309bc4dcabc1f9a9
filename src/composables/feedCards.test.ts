import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { FeedCard } from '@/api/dynamic'
import { praise } from '@/api/praise'
import { pageOf, useCardLikes } from './feedCards'

vi.mock('@/api/praise', { spy: true })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => ({ isLogin: true }) }))

const face = { userId: 'u', userName: '', avatarUrl: '', coverImage: '', title: '', content: '', topicNames: '', addr: '' }
const post = (fields: object = {}): FeedCard => ({ ...face, group: 'dynamic', type: 2, dynamicId: 'd1', praiseCount: 5, isPraise: 0, ...fields })
const article: FeedCard = { ...face, group: 'article', articleId: 'a1', praiseCount: 5, isPraise: '1' }

it('returns the page for each kind of card', () => {
  expect([post(), post({ type: 3 }), article].map(pageOf)).toEqual([
    ['pages/dynamicInfo/index', { busId: 'd1' }],
    ['pagesSub/swiperVideo/swiperVideo', { id: 'd1' }],
    ['pages/home/article/index', { id: 'a1' }],
  ])
})

it('shows a like on all pages and counts it once', async () => {
  let agree = () => {}
  vi.mocked(praise).mockImplementation(() => new Promise<void>((resolve) => (agree = resolve)))
  const feeds = [[post(), { ...article, isPraise: 0 as const }], [post(), post({ dynamicId: 'd2' })], [post({ isPraise: 1, praiseCount: 6 })]]
  const scope = effectScope()
  const [likes] = scope.run(() => feeds.map((cards) => useCardLikes(() => cards))) ?? []
  const [card] = feeds[0] ?? []
  if (!likes || !card) throw new Error('There is no feed')

  const liked = likes.toggle(card)
  expect(card).toMatchObject({ isPraise: 0, praiseCount: 5 })
  agree()
  await liked
  expect(praise).toHaveBeenLastCalledWith({ id: 'd1', genre: 1, type: 1 })
  expect(feeds.map((cards) => cards.map(({ praiseCount }) => praiseCount))).toEqual([[6, 5], [6, 5], [6]])

  vi.mocked(praise).mockRejectedValueOnce(new Error('正在请求中'))
  expect(await likes.toggle(card)).toBe(false)
  expect(card.praiseCount).toBe(6)
  scope.stop()
})
