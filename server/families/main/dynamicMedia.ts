import { storeSmallCopy } from '../../bucket.ts'
import type { Family } from '../../family.ts'

export default {
  /** Creates the small copy of a picture or the cover of a video, unless the app has already uploaded it. */
  pushMedia: ({ input, userId }): void => storeSmallCopy(userId, input.text('mediaUrl'), input.text('type') === '2'),
} satisfies Family
