import { locked } from '@/utils/locked'
import { post } from './mainAjax'
import type { MediaItem } from './records'

/** A complaint about an item or a person, or a general one. */
export interface Complaint {
  /** The type and id of the reported item or person, both empty for a general complaint. */
  businessType: string
  businessId: string
  /** The reason. */
  type: string
  describe: string
  phone: string
}

/** Returns nothing if the complaint wasn't accepted. */
export const complain = locked(({ pictures, ...complaint }: Complaint & { pictures: MediaItem[] }) =>
  post('/user/complain', {
    ...complaint,
    imageList: pictures.map(({ mediaUrl, width, height }) => ({ imgUrl: mediaUrl, mediaUrl, width, height, finished: true, percent: 100 })),
  }),
)
