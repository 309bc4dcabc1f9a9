import type { MediaItem, Mention } from '../../src/api/records.ts'
import type { Input } from '../family.ts'

// Reads the media and mentions that posts and comments contain.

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
