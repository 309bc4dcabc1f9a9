import { voteFor, type VoteInfo, type VoteOption } from '@/api/vote'
import { toast } from '@/platform/notices'
import { useSwitch } from './useSwitch'

interface WithPoll {
  dynamicId: string
  voteInfo?: VoteInfo
}

/** Sends the user's vote in a post's poll and updates the poll. `current` returns the post that is shown. */
export function useVote(current: () => WithPoll | undefined) {
  return useSwitch<VoteOption>(async ({ id }) => {
    const post = current()
    if (!post?.voteInfo) return
    if (!(await voteFor({ dynamicId: post.dynamicId, optionId: id }))) return toast('操作失败，请稍后尝试')
    // The post may have been loaded again meanwhile, so the vote is only added if the post doesn't contain it yet.
    const now = current()
    const { voteInfo } = now?.dynamicId === post.dynamicId ? now : post
    if (!voteInfo || voteInfo.userVoteId) return
    voteInfo.userVoteId = id
    voteInfo.totalCount = (voteInfo.totalCount ?? 0) + 1
    const chosen = voteInfo.options.find((option) => option.id === id)
    if (chosen) chosen.count = (chosen.count ?? 0) + 1
  })
}
