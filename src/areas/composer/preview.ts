import type { DynamicInfo, LinkedGroup } from '@/api/dynamic'
import type { MediaItem, Mention } from '@/api/records'
import type { VoteInfo } from '@/api/vote'

/** An unpublished post, as the form for a post sends it to the preview page. */
export interface PreviewDraft {
  content: string
  mention: Mention[]
  images: MediaItem[]
  addr: string
  group: LinkedGroup | null
  topics: DynamicInfo['topicList']
  themes?: DynamicInfo['circleList']
  circle?: { id: string; circleName: string }
  voteInfo?: VoteInfo
}
