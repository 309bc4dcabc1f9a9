import { storageKey } from '@/config'
import { isCancelled } from '@/platform/standIn'
import { get, remove, set } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'
import { currentToken } from '@/utils/ajax'
import { guid } from '@/utils/guid'
import { createLock, locked } from '@/utils/locked'
import { noSession, withoutSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'

/** What something is paid from. */
interface Purse {
  /** Tells it from the user's other ones. */
  name: string
  /** What is left, as far as this phone knows. */
  balance: () => number | undefined
  setBalance: (left: number) => void
  /** Reads it from the server. */
  read: () => Promise<unknown>
}

/** A try without an answer: what was in its purse, and what is left there if it was booked. */
interface Doubt {
  id: string
  before: number
  left: number
}

const lock = createLock()
const undecided = () => new Error('上一笔可能已经成功，请先查看记录')

/**
 * Pays for something with cans, or from another purse: never twice, and one thing at a time. `send` makes the call, with what the
 * server is `told`. Where no answer came, it may have been booked all the same. Then the balance, read again before anything more is
 * sent, tells whether it was, even after a restart of the app. Gives the answer, or nothing where this very call turns out to be booked.
 */
export function useSpending(purse: Purse = cans()) {
  const user = useUserStore()
  /** What this page has sent last. The same from another page, or after a restart, may be a new wish. */
  let last = { id: '', call: '' }

  async function wasBooked(key: string, call: string): Promise<boolean> {
    const doubt = get<Doubt>(key)
    if (!doubt) return false
    await purse.read().catch((error: unknown) => {
      throw isRefusal(error, noSession) ? error : undecided()
    })
    void remove(key)
    const found = purse.balance()
    if (found === doubt.before) return false
    if (found === doubt.left && doubt.id === last.id && call === last.call) return true
    // It was something else, or something has come or gone meanwhile.
    throw undecided()
  }

  return locked(async <Told extends object, Reply>(cost: number, send: (told: Told) => Promise<Reply>, told: Told): Promise<Reply | undefined> => {
    const [key, token, call] = [`${storageKey.doubt}${user.userId}_${purse.name}`, currentToken(), JSON.stringify(told)]
    if (await wasBooked(key, call)) return
    // What came or went since it was last read would pass for this call, or hide it.
    await purse.read()
    const before = purse.balance() ?? 0
    const left = before - cost
    last = { id: guid(), call }
    const doubt: Doubt = { id: last.id, before, left }
    // The phone may end the app before an answer comes. What is free leaves no trace in the balance.
    if (cost) void set(key, doubt)
    try {
      const reply = await send(told)
      void remove(key)
      purse.setBalance(left)
      return reply
    } catch (error) {
      // Only who has sent it hears how it went, at their next try.
      if (token !== currentToken()) throw withoutSession('登录状态已变化')
      if (isRefusal(error) || isCancelled(error)) {
        void remove(key)
        throw error
      }
      if (!cost) throw undecided()
      // Another window may have looked it up too early.
      void set(key, doubt)
      if (!(await wasBooked(key, call))) throw error
    }
  }, lock)
}

function cans(): Purse {
  const user = useUserStore()
  return { name: 'cans', balance: () => user.userInfo.canNumber, setBalance: user.setCanNumber, read: user.fetchUserInfo }
}
