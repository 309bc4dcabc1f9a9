import { reactive, shallowReactive, watch } from 'vue'
import { untilChanged } from '@/api/changing'
import { useUserStore } from '@/store/modules/user'
import { hiddenRecord, isGone } from '@/utils/ajax'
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
 * Loads the record that a page shows. The record stays visible while it is loaded again, unless another user has logged in.
 *
 * The record reloads after a login or logout. Without `isSteady`, it also reloads after changes of related data on another page or in
 * another window. To find related data, the app notes the API calls that `request` makes before its first `await`. `request` may run
 * several times, so it must not change any data.
 *
 * With `forForm`, the record doesn't reload in these cases, so that the user's input isn't lost. Fill the form in a `watch` on the record,
 * not in `request`.
 */
export function useRecord<Value>(request: () => Promise<Value>, { forForm = false, isSteady = false } = {}): Loaded<Value> {
  const state: Loaded<Value> = shallowReactive({ value: undefined, hasFailed: false, isGone: false, load })
  const isThere = () => state.value !== undefined
  const reading = useRereading(readAgain, isThere)
  const recovering = useRecovery(load)
  let lastTurn = 0

  function readAgain() {
    // A running request may still return the old data. So the record is requested again.
    const isUnderWay = !state.hasFailed && !state.isGone
    if (!forForm && !isSteady && (isThere() || isUnderWay)) void load()
  }

  /**
   * Loads the record. If the record is already shown, the response is only used after the changes in progress (except payments) are done.
   * Otherwise an older response could undo these changes on the screen.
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
      // If the session has ended, the record is hidden, because it may be private.
      if (isRefusal(error, noSession)) state.value = undefined
      // Otherwise, a visible record is only removed after the error codes in `saysGone`. Other codes may mean a temporary problem.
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
 * The error codes that remove a record from the screen: the record is deleted or hidden from the user, the user isn't a member of
 * the group any more ("10026"), or the record belongs to another user (`notYours`).
 */
const saysGone = [hiddenRecord, '10026', notYours]

/**
 * Returns the record, or throws if the record belongs to another user. Forms need this check, because a link can open a form for any
 * record.
 */
export function ownOnly<Item extends { userId: string } | undefined>(item: Item): Item {
  if (item && item.userId !== useUserStore().userId) throw Object.assign(new Error('只能修改自己的内容'), { retCode: notYours })
  return item
}
