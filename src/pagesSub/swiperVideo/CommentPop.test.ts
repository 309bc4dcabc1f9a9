import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { getList } from '@/api/comment'
import type { VoteInfo } from '@/api/vote'
import CommentPop from './CommentPop.vue'

vi.mock('@/api/comment', { spy: true })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => ({ isLogin: true, userInfo: {} }) }))

const voteInfo: VoteInfo = { type: '1', title: '', options: [] }

it('opens the comment form by itself only if the post has no comments and no poll, and the user is still looking at it', async () => {
  vi.useFakeTimers()
  vi.mocked(getList).mockResolvedValue([])
  const cases: [props: object, later: object, opened: number][] = [
    [{}, {}, 1],
    [{ count: 3 }, {}, 0],
    [{ host: { userId: 'u', voteInfo } }, {}, 0],
    [{}, { show: false }, 0],
    [{}, { busId: '2', count: 3 }, 0],
  ]
  for (const [props, later, opened] of cases) {
    const open = vi.fn()
    const CommentForm = { setup: () => ({ open }), template: '<i />' }
    const sheet = mount(CommentPop, {
      props: { busId: '1', host: { userId: 'u' }, show: true, votes: { isBusy: () => false, toggle: () => Promise.resolve(true) }, count: 0, ...props },
      global: { stubs: { CommentForm, PhonePanel: true } },
    })
    vi.advanceTimersByTime(400)
    await sheet.setProps(later)
    vi.advanceTimersByTime(400)
    await nextTick()
    expect(open, JSON.stringify([props, later])).toHaveBeenCalledTimes(opened)
    sheet.unmount()
  }
  vi.useRealTimers()
})
