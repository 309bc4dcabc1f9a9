import { expect, it, vi } from 'vitest'
import { voteFor, type VoteInfo } from '@/api/vote'
import { notice } from '@/platform/notices'
import { useVote } from './useVote'

vi.mock('@/api/vote', { spy: true })
vi.mock('@/store/modules/user', () => ({ useUserStore: () => ({ isLogin: true }) }))

const post = (dynamicId: string) => {
  const voteInfo: VoteInfo = { type: '2', title: '', options: [{ id: 'a', content: '猫', count: 1 }, { id: 'b', content: '狗' }], totalCount: 1 }
  return { dynamicId, voteInfo }
}

it('counts a vote in the right poll, and only if the server has accepted it', async () => {
  const [first, second] = [post('1'), post('2')]
  let current = first
  const votes = useVote(() => current)

  vi.mocked(voteFor).mockResolvedValueOnce(false)
  await votes.toggle({ id: 'b', content: '狗' })
  expect(notice.text).toBe('操作失败，请稍后尝试')
  expect(first.voteInfo.totalCount).toBe(1)

  vi.mocked(voteFor).mockResolvedValueOnce(true)
  const voted = votes.toggle({ id: 'b', content: '狗' })
  current = second
  expect(await votes.toggle({ id: 'a', content: '猫' })).toBe(false)
  await voted
  expect(voteFor).toHaveBeenLastCalledWith({ dynamicId: '1', optionId: 'b' })
  expect(first.voteInfo).toMatchObject({ userVoteId: 'b', totalCount: 2, options: [{ count: 1 }, { count: 1 }] })
  expect(second).toEqual(post('2'))
})
