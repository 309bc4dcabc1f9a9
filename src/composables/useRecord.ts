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
 * likes and rights belong to them; another person doesn't see it before. A form isn't: `forForm` keeps what was typed since.
 * `isSteady` means the same as for lists.
 *
 * `request` only reads. It runs again after any change that was answered meanwhile, so a form is filled in a `watch` on the record.
 *
 * Its kind is known by the calls that `request` makes before its first `await`; later ones don't count.
 */
export function useRecord<Value>(request: () => Promise<Value>, { forForm = false, isSteady = false } = {}): Loaded<Value> {
  const state: Loaded<Value> = shallowReactive({ value: undefined, hasFailed: false, isGone: false, load })
  let lastTurn = 0
  /** An answer that is still on its way may not know of the change. */
  const isAsked = () => state.value !== undefined || !(state.hasFailed || state.isGone)
  const reading = useRereading(() => !forForm && !isSteady && isAsked() && void load(), () => state.value !== undefined)
  const recovering = useRecovery(load)

  async function load() {
    const turn = (lastTurn += 1)
    Object.assign(state, { hasFailed: false, reason: undefined })
    try {
      const value = await recovering(() => reading(() => (state.value === undefined ? request() : request().finally(untilChanged))))
      // Likes and counts change inside the record. A server may also say that there is none by giving nothing.
      if (turn === lastTurn) Object.assign(state, { value: typeof value === 'object' && value ? reactive(value) : value, isGone: value === undefined })
    } catch (error) {
      // What is written in a form outlives what it is about. Its button tells what the server says.
      if (turn !== lastTurn || (forForm && state.value !== undefined)) return
      // What only its owner may read goes with their session.
      if (isRefusal(error, noSession)) state.value = undefined
      // Servers have codes of their own for what will pass: what is there gives way only to one that is known.
      const hasGone = isGone(error) && (state.value === undefined || saysGone.some((code) => isRefusal(error, code)))
      if (hasGone) Object.assign(state, { value: undefined, isGone: true, reason: isRefusal(error, notYours) ? error.message : '' })
      else if (state.value === undefined) Object.assign(state, { isGone: false, hasFailed: true, reason: reasonOf(error) })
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

/** For forms: what everybody may read is changed by its owner alone, and a link leads anybody there. */
export function ownOnly<Item extends { userId: string } | undefined>(item: Item): Item {
  if (item && item.userId !== useUserStore().userId) throw Object.assign(new Error('只能修改自己的内容'), { retCode: notYours })
  return item
}
