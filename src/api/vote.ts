import { change } from './mainAjax'

export const typeEnum = { vote: '1', PK: '2' } as const

/** The poll of a post. */
export interface VoteInfo {
  /** "1" a vote with three to five options, "2" two sides against each other. */
  type: '1' | '2'
  title: string
  options: VoteOption[]
  totalCount?: number
  /** The id of the option that the viewer has chosen, empty if there is none. */
  userVoteId?: string
  /** Only sent when a post is saved: 0 unchanged, 1 added, 2 changed, 3 removed. */
  operationType?: number
}

export interface VoteOption {
  /** Assigned by the server. */
  id?: string
  content: string
  count?: number
}

/** Returns whether the vote was counted. */
export const voteFor = ({ dynamicId, optionId }: { dynamicId: string; optionId?: string }) =>
  change<boolean>('/dynamicVote/vote', { dynamicId, optionId })
