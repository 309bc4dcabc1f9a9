import { change, rows } from './imAjax'
import type { Paging } from './records'

/** A picture that the user has saved as a "face" (sticker) for chats. */
export interface UserFace {
  id: string
  imgUrl: string
  imgWidth: number
  imgHeight: number
}

export const getMyfaces = ({ pageNo = 1, pageSize = 10 }: Paging = {}) => rows<UserFace>('/userFace/myList', { pageNo, pageSize })
export const addFace = ({ imgUrl, imgHeight, imgWidth }: Omit<UserFace, 'id'>) => change<UserFace>('/userFace/add', { imgUrl, imgHeight, imgWidth })
export const removeFace = (ids: string[]) => change('/userFace/delete', { ids: ids.join(',') })
/** Moves the given stickers to the front, in the given order. */
export const topFace = (faceIds: string[]) => change('/userFace/batchUpdateSort', { faceIds })
