import type { DynamicInfo, LinkedGroup } from '@/api/dynamic'
import type { MediaItem, Mention } from '@/api/records'
import type { VoteInfo } from '@/api/vote'

/** The contents of a post's form, as the form sends them to the preview page. */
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
