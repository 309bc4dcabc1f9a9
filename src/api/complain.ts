import { locked } from '@/utils/locked'
import { post } from './mainAjax'
import type { MediaItem } from './records'

/** A complaint about a user or an item, such as a post, or a general complaint. */
export interface Complaint {
  /** The type and the id of the reported user or item. Both fields are empty for a general complaint. */
  businessType: string
  businessId: string
  /** The reason for the complaint. */
  type: string
  describe: string
  phone: string
}

/** Sends a complaint. If the server returns no data, it hasn't accepted the complaint. */
export const complain = locked(({ pictures, ...complaint }: Complaint & { pictures: MediaItem[] }) =>
  post('/user/complain', {
    ...complaint,
    imageList: pictures.map(({ mediaUrl, width, height }) => ({ imgUrl: mediaUrl, mediaUrl, width, height, finished: true, percent: 100 })),
  }),
)
