import { rows } from './mainAjax'
import { withIds, type Paging } from './records'

/** One virtual meal: a user has fed a pet with a tap on its page. */
export interface PetFeedLog {
  id: string
  petId: string
  petName: string
  petAvatarUrl: string
  /** In grams. */
  foodNumber: number
  createDate: string
  /** The user who fed the pet. */
  userName: string
  userAvatarUrl: string
}

/** `type` 1 returns what the user has fed to pets, 2 what the user's pets have received. */
export const getFeedLog = async ({ type, pageNo = 1, pageSize = 10 }: Paging & { type: 1 | 2 }) =>
  withIds(await rows<PetFeedLog>('/petFeedLog/getFeedLog', { type, pageSize, pageNo }), pageNo)
