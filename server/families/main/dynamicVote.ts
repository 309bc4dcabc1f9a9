import { refuse, type Family } from '../../family.ts'
import { posts } from '../../records/posts.ts'
import { isVisible } from '../../records/visibility.ts'
import { countedPoll, votes } from '../../records/votes.ts'

export default {
  /** Returns true if the user's vote is now for this option. A vote can only be changed if the author has removed its option. */
  vote({ input, userId }): boolean {
    const post = posts.get(input.text('dynamicId'))
    if (!post?.voteInfo || !isVisible(post, userId)) refuse('该投票已结束')
    const { dynamicId, voteInfo } = post
    const optionId = input.text('optionId')
    if (!voteInfo.options.some(({ id }) => id === optionId)) return false
    const { userVoteId } = countedPoll(dynamicId, voteInfo, userId)
    if (userVoteId) return userVoteId === optionId
    votes.put({ userId, dynamicId, optionId })
    return true
  },
} satisfies Family
