import { blankPost, withMentions, type DynamicInfo } from './dynamic'
import { change, rows } from './mainAjax'
import { toCount, type MediaItem, type Paging } from './records'
import type { UserRow } from './user'

/** A picture or a video in a pet's album, with the id of the post or diary record (`busId`) that contains it. */
export interface PetPhoto extends MediaItem {
  /** "1" if a post contains the picture or video, "2" if a diary record contains it. */
  busType: '1' | '2'
  busId: string
  /** "1" a picture, "2" a video. */
  type: '1' | '2'
}

interface OfPet extends Paging {
  id: string
}

/** Returns the users who have fed a pet most recently, starting with the latest. */
export const getFeedLogs = (petId: string) => rows<Pick<UserRow, 'userId' | 'avatarUrl'>>('/petFeedLog/getByPetIdFeedLog', { petId })
/** Feeds a pet. Returns the total amount of food that the pet has received, in grams. */
export const feedPet = ({ petId, ownerId }: { petId: string; ownerId: string }) => change('/petInfo/feedV2', { petId, toUserId: ownerId }).then(toCount)
export const getPetPhotos = ({ id, pageNo = 1, pageSize = 10 }: OfPet) => rows<PetPhoto>('/petInfo/photoListV2', { petId: id, pageNo, pageSize })
/** Returns the posts about a pet. */
export const getPetDynamicList = ({ id, pageNo = 1, pageSize = 10 }: OfPet) =>
  rows<DynamicInfo>('/dynamicInfo/getPetDynamicList', { petId: id, pageNo, pageSize }, blankPost).then(withMentions)
