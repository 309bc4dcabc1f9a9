import { appEvents, type AppEvents } from '@/appEvents'
import type { Flag } from '@/api/records'
import { guid } from '@/utils/guid'
import { useAppEvent } from './useAppEvent'

/** Something was liked (`type` 1), or a like was taken back (2). */
export type LikeChange = Omit<AppEvents['global_like_event'], 'from'>

export interface Likeable {
  isPraise: Flag
  praiseCount: number
}

export function showLike(item: Likeable, type: LikeChange['type']): void {
  item.isPraise = type === 1 ? 1 : 0
  item.praiseCount += type === 1 ? 1 : -1
}

/**
 * Keeps likes alike on all open pages. `outsideLike` hears of the changes that others made; the function that comes
 * back tells the others of an own one.
 */
export function useLikeSync(outsideLike: (change: LikeChange) => void) {
  const likeEventId = `like_${guid()}`
  useAppEvent('global_like_event', ({ from, ...change }) => {
    if (from !== likeEventId) outsideLike(change)
  })
  return (change: LikeChange) => appEvents.emit('global_like_event', { ...change, from: likeEventId })
}
