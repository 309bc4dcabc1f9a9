import { rows } from './mainAjax'
import { withIds, type Paging } from './records'

/** One feeding. */
export interface PetFeedLog {
  id: string
  petId: string
  petName: string
  petAvatarUrl: string
  /** Grams. */
  foodNumber: number
  createDate: string
  /** Who fed. */
  userName: string
  userAvatarUrl: string
}

/** 1: what the user has given, 2: what the user's pets have received. */
export const getFeedLog = async ({ type, pageNo = 1, pageSize = 10 }: Paging & { type: 1 | 2 }) =>
  withIds(await rows<PetFeedLog>('/petFeedLog/getFeedLog', { type, pageSize, pageNo }), pageNo)
