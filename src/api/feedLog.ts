import { rows } from './mainAjax'
import type { Paging } from './records'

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

type SentFeedLog = Omit<PetFeedLog, 'id'> & { id?: string }

/** 1: what the user has given, 2: what the user's pets have received. A server may leave a feeding unnamed; its place names it then. */
export const getFeedLog = async ({ type, pageNo = 1, pageSize = 10 }: Paging & { type: 1 | 2 }): Promise<PetFeedLog[]> => {
  const feedings = await rows<SentFeedLog>('/petFeedLog/getFeedLog', { type, pageSize, pageNo })
  return feedings.map((feeding, place) => ({ ...feeding, id: feeding.id ?? String((pageNo - 1) * pageSize + place) }))
}
