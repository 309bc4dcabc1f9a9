import type { VoteInfo, VoteOption } from '../../src/api/vote.ts'
import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'

interface Vote {
  userId: string
  dynamicId: string
  optionId: string
}

/** Each user has at most one vote per post. */
export const votes = table<Vote>('vote', (vote) => `${vote.userId} ${vote.dynamicId}`)

const ofPost = gathered(votes, (vote) => vote.dynamicId)

/** Returns a post's poll with the number of votes and the visitor's own vote. Votes for options that the author has removed don't count. */
export function countedPoll(dynamicId: string, poll: VoteInfo, visitorId?: string): VoteInfo {
  const given = ofPost(dynamicId).filter((vote) => poll.options.some(({ id }) => id === vote.optionId))
  const options = poll.options.map((option): VoteOption => ({ ...option, count: given.filter((vote) => vote.optionId === option.id).length }))
  const own = given.find((vote) => vote.userId === visitorId)
  return { ...poll, options, totalCount: given.length, userVoteId: own?.optionId ?? '' }
}
