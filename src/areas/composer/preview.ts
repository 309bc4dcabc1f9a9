import type { MediaItem, Mention } from '@/api/records'
import type { TopicInfo } from '@/api/topic'
import type { VoteInfo } from '@/api/vote'
import type { LinkedGroup } from './state'

/** A post that is still being written, as the preview page gets it. */
export interface PreviewDraft {
  avatarUrl?: string
  content: string
  mention: Mention[]
  images: MediaItem[]
  addr: string
  group: LinkedGroup | null
  topics: TopicInfo[]
  circle?: { circleName: string }
  voteInfo?: VoteInfo
}
