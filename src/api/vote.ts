import { change } from './mainAjax'

export const typeEnum = { vote: '1', PK: '2' } as const

/** The poll of a post. */
export interface VoteInfo {
  /** "1" is a vote with three to five options, "2" is a choice between two sides. */
  type: '1' | '2'
  title: string
  options: VoteOption[]
  totalCount?: number
  /** The id of the option that the viewer has chosen. Empty if the viewer hasn't voted. */
  userVoteId?: string
  /** The author's change to the poll: 0 none, 1 added, 2 changed, 3 removed. Only sent when a post is saved. */
  operationType?: number
}

export interface VoteOption {
  /** Missing for a new option, because the server assigns the id. */
  id?: string
  content: string
  count?: number
}

/** Votes for an option. Returns true if the server has counted the vote. */
export const voteFor = ({ dynamicId, optionId }: { dynamicId: string; optionId?: string }) =>
  change<boolean>('/dynamicVote/vote', { dynamicId, optionId })
