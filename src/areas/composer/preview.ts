import type { DynamicInfo, LinkedGroup } from '@/api/dynamic'
import type { MediaItem, Mention } from '@/api/records'
import type { VoteInfo } from '@/api/vote'

/** A post that is still being written, as the preview page gets it. */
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
