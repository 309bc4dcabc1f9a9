import { rows } from './mainAjax'
import { withIds, type Paging } from './records'

/** Virtual food that a user has given to a pet, with a tap on the pet's page. */
export interface PetFeedLog {
  id: string
  petId: string
  petName: string
  petAvatarUrl: string
  /** The amount of food in grams. */
  foodNumber: number
  createDate: string
  /** The user who fed the pet. */
  userName: string
  userAvatarUrl: string
}

/** Returns the food that the user has given (`type` 1), or the food that the user's pets have received (2). */
export const getFeedLog = async ({ type, pageNo = 1, pageSize = 10 }: Paging & { type: 1 | 2 }) =>
  withIds(await rows<PetFeedLog>('/petFeedLog/getFeedLog', { type, pageSize, pageNo }), pageNo)
