import type { MediaItem, Mention } from '../../src/api/records.ts'
import type { Input } from '../family.ts'

// These functions read pictures, videos and mentions from requests, for example from a new post or comment.

export function mediaOf(item: Input): MediaItem {
  const mediaUrl = item.text('mediaUrl')
  return {
    mediaUrl,
    smallUrl: item.text('smallUrl', mediaUrl),
    width: item.number('width'),
    height: item.number('height'),
    sortNo: item.number('sortNo'),
  }
}

export function mentionsIn(input: Input): Mention[] {
  return input.records('mentionList').map((mention) => ({ userId: mention.text('userId'), userName: mention.text('userName') }))
}
