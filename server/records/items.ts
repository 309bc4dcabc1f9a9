import type { NoticeItem } from '../../src/api/notice.ts'
import { refuse } from '../family.ts'

/** The common data of everything that can be liked, collected or commented on, such as a post or an answer. */
export interface Item {
  userId: string
  coverImage: string
  /** The title or the text. In posts and comments, it contains `<u>` around mentions and `<e>` around emoji. */
  coverText: string
  /** The data with which a notice refers to the item, such as its id. Empty for activities. */
  ext: NoticeItem
  isVisible: boolean
}

type Find = (id: string, visitorId?: string) => Item | undefined
const kinds = new Map<string, Find>()

/** Registers a kind of item under the `businessType` that the app sends. `find` returns an item by its id. */
export function addKind(businessType: string, find: Find): void {
  kinds.set(businessType, find)
}

export function itemOf(businessType: string, id: string, visitorId?: string): Item {
  const item = findItem(businessType, id, visitorId)
  return item?.isVisible ? item : refuse('内容不存在、已被删除或未通过审核')
}

/** Returns true if an item was deleted or the visitor may not see it. Items of unregistered kinds are never hidden. */
export function isHidden(businessType: string, id: string, visitorId?: string): boolean {
  return kinds.has(businessType) && !findItem(businessType, id, visitorId)?.isVisible
}

/**
 * Returns the present text and picture of an item, or empty ones if the item was deleted or the visitor may not see it. Returns undefined for
 * an unregistered kind.
 */
export function quoteOf(businessType: string, id: string, visitorId?: string): Pick<Item, 'coverText' | 'coverImage'> | undefined {
  if (!kinds.has(businessType)) return
  const item = findItem(businessType, id, visitorId)
  return item?.isVisible ? { coverText: item.coverText, coverImage: item.coverImage } : { coverText: '', coverImage: '' }
}

export function findItem(businessType: string, id: string, visitorId?: string): Item | undefined {
  return kinds.get(businessType)?.(id, visitorId)
}
