import { gathered } from '../gathered.ts'
import { table } from '../tables.ts'
import { now } from '../times.ts'

/** What somebody left on an item: a like, or its place in their collection. */
export interface Mark {
  userId: string
  businessType: string
  businessId: string
  /** Seconds. */
  createDate: number
}

function marks(name: string) {
  const rows = table<Mark>(name, (mark) => `${mark.userId} ${mark.businessType} ${mark.businessId}`)
  const ofItem = gathered(rows, (mark) => `${mark.businessType} ${mark.businessId}`)
  const ofUser = gathered(rows, (mark) => mark.userId)

  return {
    /** For the seed, which tells when. */
    put: rows.put,
    ofUser,
    of: (businessType: string, id: string) => ofItem(`${businessType} ${id}`),
    has: (userId: string | undefined, businessType: string, id: string) => !!userId && !!rows.get(`${userId} ${businessType} ${id}`),
    /** Leaves a mark or takes it away; gives whether that changed anything. */
    set(userId: string, businessType: string, businessId: string, isSet: boolean): boolean {
      const key = `${userId} ${businessType} ${businessId}`
      if (!!rows.get(key) === isSet) return false
      if (isSet) rows.put({ userId, businessType, businessId, createDate: now() })
      else rows.remove(key)
      return true
    },
  }
}

export const likes = marks('like')
export const stars = marks('star')
