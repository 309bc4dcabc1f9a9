import { storageKey } from '@/config'
import { isCancelled } from '@/platform/standIn'
import { get, remove, set } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'
import { currentToken } from '@/utils/ajax'
import { guid } from '@/utils/guid'
import { createLock, locked } from '@/utils/locked'
import { noSession, withoutSession } from '@/utils/openLogin'
import { isRefusal } from '@/utils/reasonOf'

/** A balance that payments change, such as the user's cans. */
interface Purse {
  /** The name under which payments without a response are stored. Each balance of a user needs its own name. */
  name: string
  /** The last known balance. */
  balance: () => number | undefined
  setBalance: (left: number) => void
  /** Loads the balance from the server. */
  read: () => Promise<unknown>
}

/** A payment without a response. `before` is the balance before the payment. `left` is the balance if the server has booked the payment. */
interface Doubt {
  id: string
  before: number
  left: number
}

const lock = createLock()
const undecided = () => new Error('上一笔可能已经成功，请先查看记录')

/**
 * Returns a function that pays with cans or from another balance. To pay, the function calls `send` with the parameters `told`. A negative
 * `cost` adds to the balance.
 *
 * If a response gets lost, the server may still have booked the payment. So the function checks the balance, and returns undefined if the
 * payment was booked. If the balance can't be loaded, the next payment checks it first. If the user then repeats the booked payment on the
 * same page, nothing is sent and the function also returns undefined.
 */
export function useSpending(purse: Purse = cans()) {
  const user = useUserStore()
  /**
   * The latest payment on this page. After a lost response, an equal payment on the same page counts as a repetition. But on another page,
   * the user may really want to pay twice.
   */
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
    // The balance has changed, but the app can't be sure why. The error message asks the user to check their records.
    throw undecided()
  }

  return locked(async <Told extends object, Reply>(cost: number, send: (told: Told) => Promise<Reply>, told: Told): Promise<Reply | undefined> => {
    const [key, token, call] = [`${storageKey.doubt}${user.userId}_${purse.name}`, currentToken(), JSON.stringify(told)]
    if (await wasBooked(key, call)) return
    // Loads the current balance. With an old balance, an earlier change could be mistaken for this payment.
    await purse.read()
    const before = purse.balance() ?? 0
    const left = before - cost
    last = { id: guid(), call }
    const doubt: Doubt = { id: last.id, before, left }
    // Stores the payment, because the phone may close the app before the response arrives. A free item doesn't change the balance, so there
    // is nothing to check later.
    if (cost) void set(key, doubt)
    try {
      const reply = await send(told)
      void remove(key)
      purse.setBalance(left)
      return reply
    } catch (error) {
      // If the session has ended meanwhile, the payment can't be checked now. `wasBooked` does this when the same user logs in and pays again.
      if (token !== currentToken()) throw withoutSession('登录状态已变化')
      if (isRefusal(error) || isCancelled(error)) {
        void remove(key)
        throw error
      }
      if (!cost) throw undecided()
      // Stores the payment again, because another window may have removed the entry before the server booked the payment.
      void set(key, doubt)
      if (!(await wasBooked(key, call))) throw error
    }
  }, lock)
}

function cans(): Purse {
  const user = useUserStore()
  return { name: 'cans', balance: () => user.userInfo.canNumber, setBalance: user.setCanNumber, read: user.fetchUserInfo }
}
