import { reactive, shallowReactive, watch } from 'vue'
import { untilChanged } from '@/api/changing'
import { useUserStore } from '@/store/modules/user'
import { isGone } from '@/utils/ajax'
import { noSession } from '@/utils/openLogin'
import { isRefusal, reasonOf } from '@/utils/reasonOf'
import { onNextPerson } from './onNextPerson'
import { useRecovery } from './useRecovery'
import { useRereading } from './useRereading'

/** A record on its way, as `LoadState` draws it. */
export interface Loading {
  hasFailed: boolean
  /** What the server has said about the failure, empty where it gave no answer; or why a record isn't for the user. */
  reason?: string
  /** The server says that there is no such record (any more). */
  isGone?: boolean
  load: () => unknown
}

export interface Loaded<Value> extends Loading {
  value?: Value
}

/**
 * Loads what a page is about. A record that is there stays until the next answer, and a failure then changes nothing; of two requests
 * only the latest counts. It is read again when something of its kind was changed elsewhere, and when somebody logs in or out, since
 * likes and rights belong to them; another person never sees what the one before has read.
 *
 * `request` only reads, since it runs again by itself. The record's kind is known by the calls that it makes before its first
 * `await`; later ones don't count. `isSteady` means the same as for lists.
 *
 * With `forForm` a record that is there isn't read again: what was typed stays. Fill the form in a `watch` on the record, not in
 * `request`.
 */
export function useRecord<Value>(request: () => Promise<Value>, { forForm = false, isSteady = false } = {}): Loaded<Value> {
  const state: Loaded<Value> = shallowReactive({ value: undefined, hasFailed: false, isGone: false, load })
  const isThere = () => state.value !== undefined
  const reading = useRereading(readAgain, isThere)
  const recovering = useRecovery(load)
  let lastTurn = 0

  function readAgain() {
    // An answer that is still on its way may not know of the change either.
    const isUnderWay = !state.hasFailed && !state.isGone
    if (!forForm && !isSteady && (isThere() || isUnderWay)) void load()
  }

  /** What is there waits for all that is being changed at the moment: an answer from before would take the change back. */
  const ask = () => (isThere() ? request().finally(untilChanged) : request())

  async function load() {
    const turn = (lastTurn += 1)
    Object.assign(state, { hasFailed: false, reason: undefined })
    try {
      const value = await recovering(() => reading(ask))
      // Likes and counts change inside the record. A server may also say that there is none by giving nothing.
      if (turn === lastTurn) Object.assign(state, { value: typeof value === 'object' && value ? reactive(value) : value, isGone: value === undefined })
    } catch (error) {
      // A form that is filled in stays, whatever has become of its record. Its button tells what the server says.
      if (turn !== lastTurn || (forForm && isThere())) return
      // What only its owner may read goes with their session.
      if (isRefusal(error, noSession)) state.value = undefined
      // What is there only goes with a code that is known to mean it: servers have others for what will pass.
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
/** There is no such record, or the user is no longer in the group that it belongs to. */
const saysGone = ['100001', '10022', notYours]

/** For forms that a link may open for anybody: rejects what belongs to somebody else. */
export function ownOnly<Item extends { userId: string } | undefined>(item: Item): Item {
  if (item && item.userId !== useUserStore().userId) throw Object.assign(new Error('只能修改自己的内容'), { retCode: notYours })
  return item
}
