import { expect, it, vi } from 'vitest'
import type { FeedCard } from '@/api/dynamic'
import { praise } from '@/api/praise'
import { openLogin } from '@/utils/openLogin'
import { pageOf, toggleLike } from './feedCards'

const session = vi.hoisted(() => ({ isLogin: true }))
vi.mock('@/store/modules/user', () => ({ useUserStore: () => session }))
vi.mock('@/utils/openLogin', () => ({ openLogin: vi.fn() }))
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

it('asks a guest to log in, and sends nothing', async () => {
  session.isLogin = false
  vi.mocked(praise).mockClear()
  await toggleLike(post())
  expect([vi.mocked(openLogin).mock.calls.length, vi.mocked(praise).mock.calls.length]).toEqual([1, 0])
})
