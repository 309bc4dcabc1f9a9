import { locked } from '@/utils/locked'
import { post } from './mainAjax'
import type { MediaItem } from './records'

/** What somebody has against an item or a person, or in general. */
export interface Complaint {
  /** The kind and the id of what is reported, both empty for a general complaint. */
  businessType: string
  businessId: string
  /** The reason. */
  type: string
  describe: string
  phone: string
}

/** Gives something where the operator has taken the complaint. */
export const complain = locked(({ pictures, ...complaint }: Complaint & { pictures: MediaItem[] }) =>
  post('/user/complain', {
    ...complaint,
    imageList: pictures.map(({ mediaUrl, width, height }) => ({ imgUrl: mediaUrl, mediaUrl, width, height, finished: true, percent: 100 })),
  }),
)
