import { expect, it, vi } from 'vitest'
import { voteFor, type VoteInfo } from '@/api/vote'
import { notice } from '@/platform/notices'
import { useVote } from './useVote'

vi.mock('@/api/vote', { spy: true })

const post = (dynamicId: string) => {
  const voteInfo: VoteInfo = { type: '2', title: '', options: [{ id: 'a', content: '猫', count: 1 }, { id: 'b', content: '狗' }], totalCount: 1 }
  return { dynamicId, voteInfo }
}

it('counts a vote in the poll that it was meant for, and only if the server did', async () => {
  const [first, second] = [post('1'), post('2')]
  let current = first
  const vote = useVote(() => current)

  vi.mocked(voteFor).mockResolvedValueOnce(false)
  await vote({ id: 'b', content: '狗' })
  expect([notice.text, first.voteInfo.totalCount]).toEqual(['操作失败，请稍后尝试', 1])

  vi.mocked(voteFor).mockResolvedValueOnce(true)
  const voted = vote({ id: 'b', content: '狗' })
  current = second
  await expect(vote({ id: 'a', content: '猫' })).rejects.toThrow('正在请求中')
  await voted
  expect(voteFor).toHaveBeenLastCalledWith({ dynamicId: '1', optionId: 'b' })
  expect(first.voteInfo).toMatchObject({ userVoteId: 'b', totalCount: 2, options: [{ count: 1 }, { count: 1 }] })
  expect(second).toEqual(post('2'))
})
