import { appEvents } from '@/appEvents'
import { praise } from '@/api/praise'
import { isSet, type Flag } from '@/api/records'
import { vibrateShort } from '@/utils/device'
import { useAppEvent } from './useAppEvent'
import { useSwitch } from './useSwitch'

export interface Likeable {
  isPraise: Flag
  praiseCount: number
}

/** Identifies a liked item for the server. */
interface LikeTarget {
  id: string
  genre: string | number
}

/** The like buttons of the items on a page. Likes on other pages update these buttons. `isQuiet` turns off the vibration after a like. */
export function useLikes<Item extends Likeable>(items: () => readonly Item[], targetOf: (item: Item) => LikeTarget, { isQuiet = false } = {}) {
  useAppEvent('global_like_event', ({ id, genre, type }) => {
    for (const item of items()) {
      const target = targetOf(item)
      if (target.id === id && String(target.genre) === String(genre)) showLike(item, type === 1)
    }
  })

  return useSwitch<Item>(async (item) => {
    const type = isSet(item.isPraise) ? 2 : 1
    const target = targetOf(item)
    await praise({ ...target, type })
    appEvents.emit('global_like_event', { ...target, type })
    if (type === 1 && !isQuiet) vibrateShort()
  })
}

/** Changes the like and the count of an item, unless the item was loaded again meanwhile and already contains the change. */
function showLike(item: Likeable, isLiked: boolean) {
  if (isSet(item.isPraise) === isLiked) return
  item.isPraise = isLiked ? 1 : 0
  item.praiseCount += isLiked ? 1 : -1
}
