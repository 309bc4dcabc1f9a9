import type { NoticeItem } from '../../src/api/notice.ts'
import { refuse } from '../family.ts'

/** Whatever can be liked, collected and commented, as its own module describes it. */
export interface Item {
  userId: string
  coverImage: string
  /** Content markup. */
  coverText: string
  /** How a notice names it. */
  ext: NoticeItem
  isVisible: boolean
}

type Find = (id: string, visitorId?: string) => Item | undefined
const kinds = new Map<string, Find>()

/** Each module that owns such records adds its kind once, under the type that the app sends. */
export function addKind(businessType: string, find: Find): void {
  kinds.set(businessType, find)
}

export function itemOf(businessType: string, id: string, visitorId?: string): Item {
  const item = findItem(businessType, id, visitorId)
  return item?.isVisible ? item : refuse('内容不存在、已被删除或未通过审核')
}

/** Whether somebody can't see it, or no longer. Other kinds hide from nobody. */
export function isHidden(businessType: string, id: string, visitorId?: string): boolean {
  return kinds.has(businessType) && !findItem(businessType, id, visitorId)?.isVisible
}

export function findItem(businessType: string, id: string, visitorId?: string): Item | undefined {
  return kinds.get(businessType)?.(id, visitorId)
}
