import type { VoteInfo, VoteOption } from '../../src/api/vote.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

interface Vote {
  userId: string
  dynamicId: string
  optionId: string
}

/** One for each user and post. */
export const votes = table<Vote>('vote', (vote) => `${vote.userId} ${vote.dynamicId}`)

const ofPost = gathered(votes, (vote) => vote.dynamicId)

/** A post's poll with its votes counted, as the visitor sees it. Votes for an option that the author took out count no more. */
export function countedPoll(dynamicId: string, poll: VoteInfo, visitorId?: string): VoteInfo {
  const given = ofPost(dynamicId).filter((vote) => poll.options.some(({ id }) => id === vote.optionId))
  const options = poll.options.map((option): VoteOption => ({ ...option, count: given.filter((vote) => vote.optionId === option.id).length }))
  const own = given.find((vote) => vote.userId === visitorId)
  return { ...poll, options, totalCount: given.length, userVoteId: own?.optionId ?? '' }
}
