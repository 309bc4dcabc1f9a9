import { storeSmallCopy } from '../../bucket.ts'
import type { Family } from '../../family.ts'

export default {
  /** Asks for the reduced copy of a picture, or for the cover of a video. */
  pushMedia: ({ input, userId }): void => storeSmallCopy(userId, input.text('mediaUrl'), input.text('type') === '2'),
} satisfies Family
