import { blankPost, withMentions, type DynamicInfo } from './dynamic'
import { change, rows } from './mainAjax'
import { toCount, type MediaItem, type Paging } from './records'
import type { UserRow } from './user'

/** A picture of a pet, or the cover of a video, and where it comes from. */
export interface PetPhoto extends MediaItem {
  /** "1" a post, "2" a diary record. */
  busType: '1' | '2'
  busId: string
  /** Of a post: "1" pictures, "2" a video. */
  type: '1' | '2'
}

interface OfPet extends Paging {
  id: string
}

/** Who has fed a pet, the latest first. */
export const getFeedLogs = (petId: string) => rows<Pick<UserRow, 'userId' | 'avatarUrl'>>('/petFeedLog/getByPetIdFeedLog', { petId })
/** Gives the pet's new total in grams. */
export const feedPet = ({ petId, ownerId }: { petId: string; ownerId: string }) => change('/petInfo/feedV2', { petId, toUserId: ownerId }).then(toCount)
export const getPetPhotos = ({ id, pageNo = 1, pageSize = 10 }: OfPet) => rows<PetPhoto>('/petInfo/photoListV2', { petId: id, pageNo, pageSize })
/** Posts that name the pet. */
export const getPetDynamicList = ({ id, pageNo = 1, pageSize = 10 }: OfPet) =>
  rows<DynamicInfo>('/dynamicInfo/getPetDynamicList', { petId: id, pageNo, pageSize }, blankPost).then(withMentions)
