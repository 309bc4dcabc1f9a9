import { reactive, shallowReactive, watch } from 'vue'
import { untilChanged } from '@/api/changing'
import { useUserStore } from '@/store/modules/user'
import { isGone } from '@/utils/ajax'
import { noSession } from '@/utils/openLogin'
import { isRefusal, reasonOf } from '@/utils/reasonOf'
import { onNextPerson } from './onNextPerson'
import { useRecovery } from './useRecovery'
import { useRereading } from './useRereading'

/** The loading state of a record, which `LoadState` shows. */
export interface Loading {
  hasFailed: boolean
  /** Why the record can't be shown, in words for the user. If it is empty, `LoadState` shows a general text. */
  reason?: string
  /** The record doesn't exist (any more), or the user may not see it. */
  isGone?: boolean
  load: () => unknown
}

export interface Loaded<Value> extends Loading {
  value?: Value
}

/**
 * Loads the record that a page shows. The record stays visible while it is loaded again, even if the connection is lost.
 *
 * The record is loaded again when the user logs in or out, because likes and rights depend on the user. It is also loaded again after related
 * data was changed on another page or in another window, unless `isSteady` is set. To know which data is related, the app looks at the API
 * calls that `request` makes before its first `await` (see `api/kinds`). `request` may run several times, so it must not change any data.
 *
 * With `forForm`, a loaded record isn't loaded again automatically, so that the user's input isn't lost. Fill the form in a `watch` on the
 * record, not in `request`.
 */
export function useRecord<Value>(request: () => Promise<Value>, { forForm = false, isSteady = false } = {}): Loaded<Value> {
  const state: Loaded<Value> = shallowReactive({ value: undefined, hasFailed: false, isGone: false, load })
  const isThere = () => state.value !== undefined
  const reading = useRereading(readAgain, isThere)
  const recovering = useRecovery(load)
  let lastTurn = 0

  function readAgain() {
    // If a request is still running, its response may be older than the change. So the record is also requested again in this case.
    const isUnderWay = !state.hasFailed && !state.isGone
    if (!forForm && !isSteady && (isThere() || isUnderWay)) void load()
  }

  /**
   * Loads the record. If the record is already shown, the response is only used after the changes in progress are done. Otherwise an older
   * response could undo these changes on the screen.
   */
  const ask = () => (isThere() ? request().finally(untilChanged) : request())

  async function load() {
    const turn = (lastTurn += 1)
    Object.assign(state, { hasFailed: false, reason: undefined })
    try {
      const value = await recovering(() => reading(ask))
      // The record is reactive, because its likes and counts change. If the response contains no data, the record doesn't exist.
      if (turn === lastTurn) Object.assign(state, { value: typeof value === 'object' && value ? reactive(value) : value, isGone: value === undefined })
    } catch (error) {
      // An open form stays on the screen, even if its record was deleted meanwhile. When the user saves the form, the server's message
      // explains this.
      if (turn !== lastTurn || (forForm && isThere())) return
      // The session has ended. The record is hidden, because it may be private.
      if (isRefusal(error, noSession)) state.value = undefined
      // A record that is already shown is only removed after the error codes in `saysGone`. Other codes may mean a temporary problem.
      const hasGone = isGone(error) && (!isThere() || saysGone.some((code) => isRefusal(error, code)))
      if (hasGone) Object.assign(state, { value: undefined, isGone: true, reason: isRefusal(error, notYours) ? error.message : '' })
      else if (!isThere()) Object.assign(state, { isGone: false, hasFailed: true, reason: reasonOf(error) })
    }
  }

  const user = useUserStore()
  if (!forForm) onNextPerson(() => (state.value = undefined))
  watch(() => (forForm ? '' : user.userId), load, { immediate: true })
  return state
}

const notYours = 'not yours'
/**
 * The error codes after which a record is removed from the screen: it doesn't exist or the user may not see it, the user has left the
 * group to which it belongs, or it belongs to another user.
 */
const saysGone = ['100001', '10026', notYours]

/**
 * Returns a record, but throws if it belongs to another user. Used by forms, because anybody could open the form of another user's record
 * with a link.
 */
export function ownOnly<Item extends { userId: string } | undefined>(item: Item): Item {
  if (item && item.userId !== useUserStore().userId) throw Object.assign(new Error('只能修改自己的内容'), { retCode: notYours })
  return item
}
