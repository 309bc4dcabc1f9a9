import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { FeedCard } from '@/api/dynamic'
import { praise } from '@/api/praise'
import { appEvents } from '@/appEvents'
import { pageOf, toggleLike, useSharedLikes } from './feedCards'

vi.mock('@/api/praise', { spy: true })

const face = { userId: 'u', userName: '', avatarUrl: '', coverImage: '', title: '', content: '', topicNames: '', addr: '' }
const post = (fields: object = {}): FeedCard => ({ ...face, group: 'dynamic', type: 2, dynamicId: 'd1', praiseCount: 5, isPraise: 0, ...fields })
const article: FeedCard = { ...face, group: 'article', articleId: 'a1', praiseCount: 5, isPraise: '1' }

it('knows the page of each kind of card', () => {
  expect([post(), post({ type: '3' }), article].map(pageOf)).toEqual([
    ['pages/dynamicInfo/index', { busId: 'd1' }],
    ['pagesSub/swiperVideo/swiperVideo', { id: 'd1' }],
    ['pages/home/article/index', { id: 'a1' }],
  ])
})

it('changes a heart once the server has agreed, and only then', async () => {
  let agree = () => {}
  vi.mocked(praise).mockReturnValueOnce(new Promise<void>((resolve) => (agree = resolve)))
  const card = post()
  const liked = toggleLike(card)
  expect(card).toMatchObject({ isPraise: 0, praiseCount: 5 })
  agree()
  await liked
  expect(card).toMatchObject({ isPraise: 1, praiseCount: 6 })
  expect(praise).toHaveBeenLastCalledWith({ id: 'd1', genre: 1, type: 1 })

  vi.mocked(praise).mockResolvedValueOnce(undefined)
  await toggleLike(article)
  expect(article).toMatchObject({ isPraise: 0, praiseCount: 4 })
  expect(praise).toHaveBeenLastCalledWith({ id: 'a1', genre: 2, type: 2 })

  vi.mocked(praise).mockRejectedValueOnce(new Error('正在请求中'))
  await expect(toggleLike(card)).rejects.toThrow()
  expect(card).toMatchObject({ isPraise: 1, praiseCount: 6 })
})

it('keeps cards and the likes made on other pages alike', async () => {
  const cards = [post(), { ...article, isPraise: 0 as const, praiseCount: 5 }]
  const heard = vi.fn()
  appEvents.on('global_like_event', heard)
  const scope = effectScope()
  const like = scope.run(() => useSharedLikes(() => cards))
  appEvents.emit('global_like_event', { id: 'd1', genre: 2, type: 1, from: 'elsewhere' })
  appEvents.emit('global_like_event', { id: 'a1', genre: 2, type: 1, from: 'elsewhere' })
  expect(cards.map((card) => card.praiseCount)).toEqual([5, 6])

  vi.mocked(praise).mockResolvedValueOnce(undefined)
  await like?.(post())
  expect(heard).toHaveBeenLastCalledWith(expect.objectContaining({ id: 'd1', genre: 1, type: 1 }))
  expect(cards[0], 'its own like is told to others alone').toMatchObject({ praiseCount: 5 })
  scope.stop()
})
